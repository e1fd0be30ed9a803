using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A scrolling column of titles and rows that is built anew at every change.</summary>
public sealed class RowTable : Component
{
    public ScrollView mScrollView = null!;
    public Table mTable = null!;

    public void Clear() => UIUtils.DestroyChildrenForWidgets(mTable.Node);

    /// <summary>Appends a copy, which is shown even when its template is hidden.</summary>
    public Node Add(Node template)
    {
        var row = SceneWorld.Builder.Clone(template, mTable.Node) ?? throw new InvalidOperationException($"{template} was not built from a template.");
        row.Active = true;
        return row;
    }

    public T AddRow<T>(Node template) where T : Component =>
        Add(template).Get<T>() ?? throw new InvalidOperationException($"{template} is no {typeof(T).Name}.");

    /// <summary>Lays out what was added and shows it from the top.</summary>
    public void Arrange()
    {
        mTable.Reposition();
        mScrollView.InvalidateBounds();
        mScrollView.ResetPosition();
    }

    /// <summary>Lays out what was added; rows that overflow the view are shown from the last one.</summary>
    public void ArrangeAtEnd()
    {
        Arrange();
        if (mScrollView.Bounds.Size.Y > mScrollView.Panel?.BaseClip.W)
            mScrollView.SetDragAmount(0, 1);
    }
}
