using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Friends;

/// <summary>A scrolling column of titles and rows that is built anew at every change.</summary>
public sealed class FriendTable : Component
{
    public ScrollView mScrollView = null!;
    public Table mTable = null!;

    public void Clear() => UIUtils.DestroyChildrenForWidgets(mTable.Node);

    public Node Add(Node template) =>
        SceneWorld.Builder.Clone(template, mTable.Node) ?? throw new InvalidOperationException($"{template} was not built from a template.");

    public T AddRow<T>(Node template) where T : Component =>
        Add(template).Get<T>() ?? throw new InvalidOperationException($"{template} is no {typeof(T).Name}.");

    /// <summary>Lays out what was added and shows it from the top.</summary>
    public void Arrange()
    {
        mTable.Reposition();
        mScrollView.InvalidateBounds();
        mScrollView.ResetPosition();
    }
}
