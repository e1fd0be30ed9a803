namespace Brambello.Game.Ui.Events;

public sealed class EventStageReady : UIEventBase;

public sealed class EventLobbyRefresh : UIEventBase;

/// <summary>The lobby shows another state: <see cref="IntEventData"/>.</summary>
public sealed class UILobbyShowEvent : UIEventBase;

/// <summary>A story begins or ends: <see cref="BoolEventData"/>.</summary>
public sealed class EventStoryShow : UIEventBase;

public sealed class EventLimitedBtn : UIEventBase;

public sealed class EventBeginnerPackage : UIEventBase;

public sealed class EventShopBuyRemoveItem : UIEventBase;

public sealed class EventFreeGoldAdCount : UIEventBase;

public sealed class EventFreeContinueAdCount : UIEventBase;

public sealed class EventGuildRefresh : UIEventBase;

public sealed class EventGuildChatRefresh : UIEventBase;
