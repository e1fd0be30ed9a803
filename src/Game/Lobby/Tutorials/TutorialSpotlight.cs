using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>
/// Darkens the screen but for a hole over an object of another window. The hole finds that object by its name,
/// so a tutorial stays right when the other window's layout changes.
/// </summary>
public sealed class TutorialSpotlight : Component
{
    private static readonly Vector2[] Sides = [new(-1, 0), new(1, 0), new(0, 1), new(0, -1)];

    /// <summary>The name or path of the object. While none is shown the hole stays where the template put it.</summary>
    public string mTarget = "";

    /// <summary>The room around the object.</summary>
    public float mMargin = 40;

    /// <summary>The widget that shows the hole, and the others that take its size.</summary>
    public Widget[] mHole = [];

    /// <summary>The covers of the screen to the left of the hole, to the right, above and below.</summary>
    public Widget[] mAround = [];

    private Node? target;

    protected override void OnEnable() => target = null;

    /// <summary>In its first frame too, or the covers would all lie in one place and flash black.</summary>
    protected override void OnBeforePaint()
    {
        if (target is not { Shown: true } && !TakeTarget())
            return;
        Node.Position = target.Position;
    }

    protected override double DueIn => double.PositiveInfinity;

    [MemberNotNullWhen(true, nameof(target))]
    private bool TakeTarget()
    {
        target = SceneWorld.Find(mTarget);
        var size = target?.GetBelow<Widget>() is { } widget ? widget.Size + new Vector2(2 * mMargin) : mHole[0].Size;
        foreach (var hole in mHole)
            hole.Size = size;
        for (int i = 0; i < mAround.Length; i++)
        {
            // The covers must not overlap, or the screen would be darker there.
            if (Sides[i].X == 0)
                mAround[i].Width = size.X;
            mAround[i].Node.LocalPosition = new((size + mAround[i].Size) / 2 * Sides[i], 0);
        }

        return target is not null;
    }
}
