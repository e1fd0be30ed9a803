using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Assets.Effects;

/// <summary>Lets animations of a window or character play effects. The game doesn't use it yet.</summary>
public sealed class AniEvent : Component
{
    [Operation]
    public void ShowEffect(int index) => EffectManager.Instance.GetPoolOrInstanceObject(index);

    /// <summary>Shows the effect on this object. That doesn't work for effects that have a pool.</summary>
    [Operation]
    public void ShowEffectAttachParent(int index) => Attach(index);

    [Operation]
    public void ShowEffectAttachParentScale(int index)
    {
        if (Attach(index) is { } effect)
            effect.LocalScale = Vector3.One;
    }

    private Node? Attach(int index)
    {
        var effect = EffectManager.Instance.GetPoolOrInstanceObject(index, Node);
        if (effect is not null)
            effect.LocalRotation = Quaternion.Identity;
        return effect;
    }
}

/// <summary>Lets the animation of an effect play others, where it is itself.</summary>
public class EffectAniEvent : Component
{
    [Operation]
    public void CreateEffect(int index)
    {
        if (EffectManager.Instance.GetPoolOrInstanceObject(index) is { } effect)
            effect.Position = Node.Position;
    }

    [Operation]
    public void PlaySound(int index) => SoundManager.Instance.PlaySound(index);

    [Operation]
    public void OnCameraShakeEvent(int index) => PuzzleCamera.DOCameraShake(index);
}
