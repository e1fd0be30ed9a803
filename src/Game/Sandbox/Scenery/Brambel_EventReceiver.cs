using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Cameras;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Triggers;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Plays effects or an animation, or shakes the camera, when something enters its trigger or a clip calls for it.</summary>
public sealed class Brambel_EventReceiver : Component, ITriggered
{
    public bool _playAniEvent;

    /// <summary>An animator with one clip, switched off until it is played.</summary>
    public Animator? _sAnimation;
    public Node?[] _sVFX = [];

    /// <summary>Effects are shown where the trigger was last entered.</summary>
    public bool _sPositionMatch = true;

    /// <summary>The operations of this component that a contact sets off: "Event_AnimationPlay,Event_VFXPlay(0)".</summary>
    public string[] OnTrigger = [];
    private Vector3 collPos;

    public void OnTriggerEnter(Node other)
    {
        collPos = other.Position;
        foreach (string call in OnTrigger)
            ComponentClass.CallWritten(this, call);
    }

    public void OffVFXStart() => _sVFX.ShowGroupArrayObject(-1);

    [Operation]
    public void Event_AnimationPlay()
    {
        if (!_playAniEvent || _sAnimation is not { } animation)
            return;
        animation.Enabled = true;
        animation.Play(animation.StateName);
    }

    [Operation]
    public void Event_VFXPlay(int id)
    {
        if (_sVFX.ElementAtOrDefault(id) is not { } effect)
            return;

        effect.Active = false;
        if (_sPositionMatch)
            effect.Position = collPos;
        effect.Active = true;
    }

    [Operation]
    public void Event_MapShaker() => SceneWorld.Find<CameraShaker>()?.Add(WorldShakes.LandOpen());

    protected override void OnCreate() => OffVFXStart();

    protected override void OnEnable() => OffVFXStart();
}
