using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets.Effects;

namespace Brambello.Game.Stage.Skills.Shows;

/// <summary>Places a show on a cell, and writes a number into it.</summary>
public sealed class DirectingEffect : Component
{
    /// <summary>The axes on which it follows its cell: a blast along a row, say, stays in the middle of the screen.</summary>
    public bool mChangeMoveX = true, mChangeMoveY = true, mChangeMoveZ = true;

    public bool mChangeLabel;
    public Label?[] mLabel = [];

    public void Show() => Node.Active = true;

    public void SetPosition(Vector3 position)
    {
        var own = Node.Position;
        Node.Position = new(mChangeMoveX ? position.X : own.X, mChangeMoveY ? position.Y : own.Y, mChangeMoveZ ? position.Z : own.Z);
    }

    public void SetLabelChange(string text)
    {
        if (!mChangeLabel)
            return;
        foreach (var label in mLabel)
            label.SetText(text);
    }
}

/// <summary>Mirrors a show on the right half of the screen, so that what reaches out to the right stays in view.</summary>
public sealed class DirectingEffectRotate : Component
{
    protected override void OnEnable() => Node.LocalAngles = new(0, Node.LocalPosition.X > 0 ? 180 : 0, 0);
}

/// <summary>Lets the clips of a show play effects and sounds, and shake the board.</summary>
public sealed class SkillAniEvent : EffectAniEvent;
