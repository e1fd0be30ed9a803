using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Engine.Animation;

/// <summary>
/// Plays an animator file once as a timeline, on game time, whenever it is switched on: the first state, and those that follow by "then".
/// A target names a track, or an object below it as "Track/Child". An animator whose track is played rests meanwhile.
/// </summary>
public sealed class Director : Component
{
    private readonly Dictionary<string, Animator> bindings = [];
    private readonly Dictionary<AnimatorAsset, (string Track, LiveChannel Channel)[]> prepared = [];
    private readonly List<(LiveChannel Channel, Animator? Track)> channels = [];
    private AnimatorAsset? playing;
    private AnimatorState? state;
    private double begun;
    private int nextEvent;

    /// <summary>The timeline has played to its end. Switching the director off does not raise this.</summary>
    public event Action? Stopped;

    /// <summary>What plays the next time that it is switched on.</summary>
    public AnimatorAsset? Asset { get; set; }

    protected internal override double DueIn => state is null ? double.PositiveInfinity : 0;

    /// <summary>Names the animator whose object a track moves. A track without one moves nothing.</summary>
    public void Bind(string track, Animator? animator)
    {
        if (animator is null)
            bindings.Remove(track);
        else
            bindings[track] = animator;
    }

    /// <summary>Makes what a timeline needs ahead of time, so that playing it allocates nothing.</summary>
    public void Prepare(AnimatorAsset timeline)
    {
        if (prepared.ContainsKey(timeline))
            return;

        prepared[timeline] = [.. timeline.Channels.Select(OnTrack)];
        channels.EnsureCapacity(prepared[timeline].Length);
        bindings.EnsureCapacity(prepared[timeline].Length);
    }

    protected internal override void OnEnable()
    {
        playing = Asset;
        if (playing is null)
            return;

        Prepare(playing);
        foreach (var (name, channel) in prepared[playing])
        {
            var track = bindings.GetValueOrDefault(name).Alive();
            track?.Resting = true;
            channel.ForgetTarget();
            channels.Add((channel, track));
        }

        begun = SceneWorld.Clock.Now;
        Enter(playing.States[0]);
    }

    protected internal override void OnDisable()
    {
        state = null;
        foreach (var (channel, track) in channels)
        {
            channel.GiveBack();
            track?.Resting = false;
        }

        channels.Clear();
    }

    protected internal override void OnAnimate()
    {
        while (state is { } present)
        {
            double played = SceneWorld.Clock.Now - begun + Clock.Epsilon;
            Show(present, played < present.Seconds ? (float)(played / present.Seconds) : 1);
            while (state == present && nextEvent < present.Events.Length && present.Events[nextEvent].At <= played)
                present.Events[nextEvent++].Send(Node);
            if (state != present || played < present.Seconds)
                return;

            if (present.Then < 0)
            {
                state = null;
                Stopped?.Invoke();
                return;
            }

            begun += present.Seconds;
            Enter(playing!.States[present.Then]);
        }
    }

    private static (string Track, LiveChannel Channel) OnTrack(Channel channel)
    {
        string[] names = (channel.Target ?? "").Split('/', count: 2);
        return (names[0], new(channel with { Target = names.ElementAtOrDefault(1) }));
    }

    private void Enter(AnimatorState next)
    {
        state = next;
        nextEvent = 0;
        for (int i = 0; i < channels.Count; i++)
            if (!channels[i].Channel.Lasts && !next.Moves(i))
                channels[i].Channel.GiveBack();
    }

    private void Show(AnimatorState present, float part)
    {
        foreach (var keys in present.Tracks)
            if (channels[keys.Channel] is (var channel, { Destroyed: false } track))
                channel.Show(track.Node, keys.At(part));
    }
}
