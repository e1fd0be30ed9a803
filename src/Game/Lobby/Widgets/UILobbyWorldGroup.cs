using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>A row of buttons, one for each theme but the one that is shown.</summary>
public sealed class UILobbyWorldGroup : Component
{
    public GridLayout? mWorldGrid;

    /// <summary>The button that the others are copies of.</summary>
    public Node? mWorldWidget;

    private readonly List<UIWorldWidget> mWorldwidgetList = [];

    public void ShowWorldData(IEvent? data = null)
    {
        if (mWorldGrid is null || mWorldWidget is null || GameTableManager.Instance.GetSortWorldTables() is not { } themes)
            return;

        foreach (var button in mWorldwidgetList)
            button.Node.Destroy();
        mWorldwidgetList.Clear();
        foreach (var theme in themes)
        {
            if (theme.index == CachingManager.Instance.Worlds.LastShowWorldIndex)
                continue;
            if (SceneWorld.Builder.Clone(mWorldWidget, mWorldGrid.Node)?.Get<UIWorldWidget>() is not { } button)
                continue;

            mWorldwidgetList.Add(button);
            button.SetActiveSelf(true);
            button.SetInfo(theme);
        }

        mWorldGrid.Reposition();
    }

    protected override void OnCreate()
    {
        this.ListenUntilDestroyed<EventLobbyWorldRefrsh>(ShowWorldData);
        this.ListenUntilDestroyed<EventWorldChangeRefrsh>(ShowWorldData);
    }
}
