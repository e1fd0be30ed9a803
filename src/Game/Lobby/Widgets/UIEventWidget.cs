using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.State.Records;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>The lobby's button for one live event.</summary>
public sealed class UIEventWidget : Component
{
    public Node? mObject, mBadge;
    public AtlasSprite? mIcon;

    public long mEndTime { get; private set; }

    public string mEventName { get; private set; } = "";

    public void SetEventData(EventMasterData data)
    {
        mEndTime = data.end;
        mEventName = data.name;
        mIcon.SetSprite("e_" + data.name.ToLowerInvariant());
    }

    public void SetAlarm(bool show) => mBadge.SetActiveSelf(show);

    /// <summary>An event without a window of its own leads to the shop.</summary>
    [Operation]
    public void OnClick() =>
        LobbyShortcuts.ShortcutsUI(EnumUtil.TryParse(mEventName, ignoreCase: false, out Shortcuts shortcut) ? shortcut : Shortcuts.SHOP_CHAR);
}
