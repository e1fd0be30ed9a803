using Brambello.Engine.Scenes;

namespace Brambello.Game.Events;

/// <summary>Cells that are copied from a hidden model into the slots of a popup when they are first needed.</summary>
public static class EventCells
{
    /// <summary>Shows row i in the cell of slot i, and hides the slots that are left over.</summary>
    public static void Fill<TCell, TRow>(IReadOnlyList<Node> slots, Node model, IReadOnlyList<TRow> rows, Action<TCell, TRow> show) where TCell : Component
    {
        foreach (var (i, slot) in slots.Index())
        {
            slot.Active = i < rows.Count;
            if (i < rows.Count && (slot.GetBelow<TCell>(hiddenToo: true) ?? Copy<TCell>(model, slot)) is { } cell)
                show(cell, rows[i]);
        }
    }

    private static TCell? Copy<TCell>(Node model, Node slot) where TCell : Component
    {
        var copy = slot.SceneWorld.Builder.Clone(model, slot);
        copy?.ResetPlace();
        copy?.Active = true;
        return copy?.Get<TCell>();
    }
}
