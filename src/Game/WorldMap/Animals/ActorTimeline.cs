using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Plays an animal's specials. "Track0" of a timeline is the animal, "Track1" its graphic and "Track2" an animator of the theme.</summary>
public sealed class ActorTimeline : Component
{
    private const string NoWorldAnimator = "0";

    public Actor mActor = null!;
    public Director mDirector = null!;

    /// <summary>The animator beside this component. Only timelines drive it.</summary>
    public Animator mSpecialActorAni = null!;

    /// <summary>The names of the timelines; a row's <see cref="ActorTimeLineTable.eventNum"/> counts them from 1.</summary>
    public string[] mPlayableAsset = [];

    public bool IsPlaying => mDirector.Running;

    /// <summary>Starts a special where the animal stands. Returns false when there is no such timeline.</summary>
    public bool SetTimeLineInfo(in ActorTimeLineTable row, Action onStopped)
    {
        if ((uint)(row.eventNum - 1) >= mPlayableAsset.Length || SceneWorld.Animators.Find(mPlayableAsset[row.eventNum - 1]) is not { } timeline)
            return false;

        ResetGraphic();
        Node.Rotation = Quaternion.Identity;
        mActor.Movement.SetNavAgentEnable(enable: false);
        mSpecialActorAni.Enabled = true;

        mDirector.Asset = timeline;
        mDirector.Bind("Track0", mSpecialActorAni);
        mDirector.Bind("Track1", mActor.mBaseAnimator);
        mDirector.Bind("Track2", row.worldAni == NoWorldAnimator ? null : WorldMapManager.Instance.GetWorldAnimator(row.worldAni));
        mDirector.Stopped += onStopped;
        mDirector.Enabled = true;
        return true;
    }

    /// <summary>Ends a special. The animal keeps looking the way that the timeline has turned it.</summary>
    public void RemoveTimeLineInfo(Action onStopped)
    {
        Node.WorldAngles = new(0, mActor.mGraphicTransform.WorldAngles.Y, 0);
        mDirector.Enabled = false;
        mDirector.Asset = null;
        mDirector.Stopped -= onStopped;
        ResetGraphic();
        mSpecialActorAni.Enabled = false;
        mActor.Movement.SetNavAgentEnable(enable: true);
    }

    protected override void OnCreate()
    {
        foreach (string name in mPlayableAsset)
            if (SceneWorld.Animators.Find(name) is { } timeline)
                mDirector.Prepare(timeline);
    }

    private void ResetGraphic()
    {
        mActor.mGraphicTransform.LocalPosition = Vector3.Zero;
        mActor.mGraphicTransform.LocalRotation = Quaternion.Identity;
    }
}
