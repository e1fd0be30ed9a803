using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Triggers;

namespace Brambello.Game.WorldMap;

/// <summary>Lets a toy react when an animal comes near, by a clip and by effects, which the clip's events can show too. The game doesn't use it yet.</summary>
public sealed class WorldEventListener : Component, ITriggered
{
    /// <summary>Switched off until it is played.</summary>
    public Animator? mAni;

    public Node?[] mVFXArray = [];

    /// <summary>Effects are shown where the animal came in.</summary>
    public bool mIsMatchPos = true;

    /// <summary>The operations of this component that an animal sets off: "OnAniPlay,OnVFX(0)".</summary>
    public string[] OnTrigger = [];

    private Vector3 mMatchPos;

    protected override void OnEnable() => VFXOff();

    public void OnTriggerEnter(Node other)
    {
        mMatchPos = other.Position;
        foreach (string call in OnTrigger)
            ComponentClass.CallWritten(this, call);
    }

    [Operation]
    public void VFXOff() => mVFXArray.ShowGroupArrayObject(-1);

    [Operation]
    public void OnAniPlay()
    {
        if (mAni.Gone() || (mAni.Enabled && (mAni.StateLoops || mAni.StateTime < 1)))
            return;
        mAni.Enabled = true;
        mAni.Play(mAni.StateName);
    }

    [Operation]
    public void OnVFX(int index)
    {
        if (mVFXArray.ElementAtOrDefault(index) is not { } effect)
            return;

        effect.Active = true;
        if (mIsMatchPos)
            effect.Position = mMatchPos;
    }
}
