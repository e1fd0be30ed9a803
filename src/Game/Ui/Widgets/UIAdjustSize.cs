/*
 * Measures both objects in the target's space, takes one uniform scale from the two sizes, then
 * measures again for the shift.
 */
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Shrinks its object until all its widgets fit into the area of another, and moves it there.</summary>
public sealed class UIAdjustSize : Component
{
    public Node mObjTargetSize = null!;
    public Table? mTable;

    [Operation]
    public void Refresh()
    {
        mTable.Alive()?.Reposition();
        // Otherwise a second call would measure shrunken content, find it fitting and scale it
        // back to 1.
        Node.LocalScale = Vector3.One;
        var (area, content) = (Layout.BoundsOf(mObjTargetSize, mObjTargetSize), Layout.BoundsOf(Node, mObjTargetSize));
        var room = area.Size / content.Size;
        // Negated so that NaN, as from 0 / 0, also ends here, with the scale left at 1.
        if (!(room.X > 0 && room.Y > 0 && float.IsFinite(room.X + room.Y)))
            return;

        Node.LocalScale = new(Math.Min(1, Math.Min(room.X, room.Y)));
        content = Layout.BoundsOf(Node, mObjTargetSize);
        var by = new Vector3(Layout.ConstrainOffset(content.Min, content.Max, area.Min, area.Max), 0);
        // Subtracting the target's position turns the point into a world offset.
        Node.Position += mObjTargetSize.ToWorldPoint(by) - mObjTargetSize.Position;
    }
}
