using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Animation;

/// <summary>
/// Plays an animator file on its object. Game code sets parameters by name, and unknown names are ignored. A parameter that was
/// set to a new value leads to a state once: the first in the file whose conditions all hold. Hiding the object resets everything.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>More state changes than this in one frame can only be an endless loop.</summary>
    private const int MostChanges = 32;

    private struct Setting
    {
        public float Value;

        /// <summary>When it was set.</summary>
        public double At;

        /// <summary>It was set since the last reset.</summary>
        public bool Known;

        /// <summary>No state was entered because of it yet.</summary>
        public bool Fresh;
    }

    private AnimatorAsset? asset;
    private Setting[] settings = [];
    private LiveChannel[] channels = [];
    private StateBehaviours? behaviours;
    private int current = -1;

    /// <summary>When the state began, and the time up to which it has been played.</summary>
    private double begun, played;

    private int nextEvent, rounds;

    /// <summary>Whether a parameter or the state has changed since the conditions of all states were last checked.</summary>
    private bool hasChanged;

    /// <summary>The clip has played, and nothing but a parameter can lead on.</summary>
    private bool isSettled;

    public AnimatorAsset? Asset
    {
        get => asset;
        set
        {
            if (asset == value)
                return;

            Reset();
            asset = value;
            settings = new Setting[value?.Parameters.Count ?? 0];
            channels = value?.Channels.Select(static c => new LiveChannel(c)).ToArray() ?? [];
            if (Running)
                Begin();
        }
    }

    /// <summary>Loads what it plays by name; a template sets it.</summary>
    public string File
    {
        get => asset?.Name ?? "";
        set => Asset = SceneWorld.Animators.Find(value);
    }

    internal StateBehaviours Behaviours => behaviours ??= new();

    /// <summary>A director moves its object: it goes on changing states, but shows none.</summary>
    internal bool Resting
    {
        get;
        set
        {
            field = value;
            isSettled = false;
            foreach (var channel in channels)
                if (value && !channel.Lasts)
                    channel.GiveBack();
        }
    }

    private AnimatorState? State => current < 0 ? null : asset!.States[current];

    /// <summary>The present state's name; empty when it plays nothing.</summary>
    public string StateName => State?.Name ?? "";

    public double StateSeconds => State?.Seconds ?? 0;
    public bool StateLoops => State?.Loop ?? false;

    /// <summary>How far the present state has played: 1 after its clip has played once, and on from there.</summary>
    public double StateTime
    {
        get
        {
            if (State is not { } state)
                return 0;
            // The state before may have ended a little early.
            double past = Math.Max(0, played - begun);
            return state.Seconds == 0 || Math.Abs(past - state.Seconds) <= Clock.Epsilon ? 1 : past / state.Seconds;
        }
    }

    protected internal override double DueIn
    {
        get
        {
            if (State is not { } state)
                return double.PositiveInfinity;
            if (hasChanged || behaviours is not null)
                return 0;
            if (isSettled)
                return double.PositiveInfinity;

            double next = nextEvent < state.Events.Length ? EventTime : double.PositiveInfinity;
            double end = begun + state.Seconds;
            if (end > played + Clock.Epsilon)
                next = Math.Min(next, end);
            return Unscaled ? SceneWorld.Clock.UntilReal(next) : SceneWorld.Clock.Until(next);
        }
    }

    /// <summary>How much of the last state's pose still shows, from 1 to 0.</summary>
    private float LastShare => asset!.Blend > 0 ? 1 - Curve.SineInOut.At((float)((played - begun) / asset.Blend)) : 0;

    private bool Unscaled => asset!.Unscaled;
    private double Now => Unscaled ? SceneWorld.Clock.RealNow : SceneWorld.Clock.Now;
    private double EventTime => begun + rounds * State!.Seconds + State.Events[nextEvent].At;

    public void SetBool(string name, bool value) => Set(name, ParameterKind.Bool, value ? 1 : 0);

    public void SetInt(string name, int value) => Set(name, ParameterKind.Int, value);

    public void SetFloat(string name, float value) => Set(name, ParameterKind.Float, value);

    /// <summary>Stays set until a state takes it.</summary>
    public void SetTrigger(string name) => Set(name, ParameterKind.Trigger, 1);

    public void ResetTrigger(string name)
    {
        int i = Find(name, ParameterKind.Trigger);
        if (i >= 0)
            settings[i] = default;
    }

    public int GetInt(string name) => (int)ValueOf(name, ParameterKind.Int);

    public bool GetBool(string name) => ValueOf(name, ParameterKind.Bool) != 0;

    /// <summary>Plays a state from its start.</summary>
    public void Play(string stateName) => JumpTo(stateName, time: 0);

    /// <summary>Goes to a place in a state, 1 being its end. Events that lie before it are not sent.</summary>
    public void JumpTo(string stateName, double time)
    {
        if (asset is null || !Node.Shown)
            return;

        for (int i = 0; i < asset.States.Count; i++)
        {
            if (asset.States[i].Name != stateName)
                continue;

            played = Now;
            Enter(i, played - time * asset.States[i].Seconds);
            while (time > 0 && EventIsDue)
                Skip();
            return;
        }
    }

    protected internal override void OnEnable()
    {
        if (asset is null)
            return;

        if (current < 0)
            Begin();
        else
            begun += Now - played;

        // What was set meanwhile counts from now on.
        foreach (ref var setting in settings.AsSpan())
            setting.At = Now;
    }

    protected internal override void OnDisable()
    {
        if (asset is not null)
            played = Now;
    }

    protected internal override void OnHidden() => Reset();

    protected internal override void OnAnimate()
    {
        if (current < 0)
            return;

        played = Now;
        if (!isSettled || hasChanged)
            Advance();
        behaviours?.Update(State, StateTime);
    }

    private void Advance()
    {
        for (int changes = 0; changes < MostChanges; changes++)
        {
            SendEvents();
            if (!Running || current < 0)
                return;
            if (!FollowParameters() && !FollowClipEnd())
                break;
        }

        Show(State!);
    }

    private bool EventIsDue => nextEvent < State!.Events.Length && EventTime <= played + Clock.Epsilon;

    private void Begin()
    {
        played = Now;
        Enter(0, played);
    }

    private void Reset()
    {
        Leave();
        Array.Clear(settings);
        foreach (var channel in channels)
            channel.GiveBack();
    }

    private void Leave()
    {
        var left = State;
        current = -1;
        behaviours?.Exit(left);
    }

    private void Enter(int next, double time)
    {
        Leave();
        current = next;
        begun = time;
        nextEvent = 0;
        rounds = 0;
        hasChanged = true;
        isSettled = false;
        foreach (var channel in channels)
            channel.Remember();
        GiveBackOthers();
        behaviours?.Enter(State);
    }

    /// <summary>Ends what only other states move.</summary>
    private void GiveBackOthers()
    {
        for (int i = 0; i < channels.Length; i++)
            if (!channels[i].Lasts && !State!.Moves(i))
                channels[i].GiveBack(LastShare);
    }

    /// <summary>Sends what is due in the present state, also when an event has led to another one.</summary>
    private void SendEvents()
    {
        while (Running && current >= 0 && EventIsDue)
        {
            var due = State!.Events[nextEvent];
            Skip();
            due.Send(Node);
        }
    }

    private void Skip()
    {
        if (++nextEvent < State!.Events.Length || !State.Loop)
            return;
        nextEvent = 0;
        rounds++;
    }

    /// <summary>Enters the first state that a newly set parameter leads to.</summary>
    private bool FollowParameters()
    {
        if (!hasChanged)
            return false;

        for (int i = 0; i < asset!.States.Count; i++)
        {
            var on = asset.States[i].On;
            if (!Holds(asset.States[i], out double since, out bool triggered))
                continue;

            foreach (var condition in on)
                settings[condition.Parameter].Fresh = false;
            if (i == current && !triggered)
                continue;
            Enter(i, Math.Max(since, begun));
            return true;
        }

        hasChanged = false;
        return false;
    }

    private bool Holds(AnimatorState next, out double since, out bool triggered)
    {
        bool fresh = false;
        triggered = false;
        since = 0;
        if (next.From.Length > 0 && !next.From.Contains(current))
            return false;

        foreach (var condition in next.On)
        {
            ref var setting = ref settings[condition.Parameter];
            bool trigger = asset!.Parameters[condition.Parameter].Kind == ParameterKind.Trigger;
            if (!setting.Known || setting.Value != condition.Value || (trigger && !setting.Fresh))
                return false;

            fresh |= setting.Fresh;
            triggered |= trigger;
            since = Math.Max(since, setting.At);
        }

        return fresh;
    }

    /// <summary>Enters the state that follows a clip which has played.</summary>
    private bool FollowClipEnd()
    {
        double end = begun + State!.Seconds;
        if (State.Then < 0 || played < end - Clock.Epsilon)
            return false;

        Show(State);
        Enter(State.Then, end);
        return true;
    }

    private void Show(AnimatorState state)
    {
        if (Resting)
            return;

        double part = StateTime;
        bool over = !state.Loop && part >= 1;
        part = over ? 1 : part - Math.Floor(part);
        foreach (var track in state.Tracks)
            channels[track.Channel].Show(Node, track.At((float)part), LastShare);
        if (asset!.Blend > 0)
            GiveBackOthers();
        bool isEmpty = state.Tracks.Length == 0 && state.Events.Length == 0;
        bool hasEnded = over && state.Then < 0 && nextEvent == state.Events.Length;
        isSettled = LastShare == 0 && (state.Loop ? isEmpty : hasEnded);
    }

    private void Set(string name, ParameterKind kind, float value)
    {
        int i = Find(name, kind);
        if (i < 0 || !Node.Shown)
            return;

        ref var setting = ref settings[i];
        if (setting.Known && setting.Value == value && kind != ParameterKind.Trigger)
            return;
        setting = new() { Value = value, At = Now, Known = true, Fresh = true };
        hasChanged = true;
    }

    private float ValueOf(string name, ParameterKind kind)
    {
        int i = Find(name, kind);
        return i < 0 ? 0 : settings[i].Value;
    }

    private int Find(string name, ParameterKind kind)
    {
        for (int i = 0; i < settings.Length; i++)
            if (asset!.Parameters[i].Name == name)
                return asset.Parameters[i].Kind == kind ? i : -1;
        return -1;
    }
}
