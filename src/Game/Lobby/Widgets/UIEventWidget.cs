using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Events;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>The lobby's button for one live event.</summary>
public sealed class UIEventWidget : Component
{
    /// <summary>The caption of a kind of event has this number plus the kind's own.</summary>
    private const int Captions = 2080100;

    public Node? mObject, mBadge;
    public AtlasSprite? mIcon;
    public Label? mCaption;

    public long mEndTime { get; private set; }

    public string mEventName { get; private set; } = "";

    public void SetEventData(EventMasterData data)
    {
        mEndTime = data.end;
        mEventName = data.name;
        mIcon.SetSprite("e_" + data.name.ToLowerInvariant());
        mCaption.SetText(EnumUtil.TryParse(data.name, ignoreCase: false, out LimitedEvent kind) ? GameTableManager.GetText(Captions + (int)kind) : "");
    }

    public void SetAlarm(bool show) => mBadge.SetActiveSelf(show);

    /// <summary>An event without a window of its own leads to the shop.</summary>
    [Operation]
    public void OnClick() =>
        LobbyShortcuts.ShortcutsUI(EnumUtil.TryParse(mEventName, ignoreCase: false, out Shortcuts shortcut) ? shortcut : Shortcuts.SHOP_CHAR);
}
