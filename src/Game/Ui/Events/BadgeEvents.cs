namespace Brambello.Game.Ui.Events;

public sealed class EventLobbyAllBadge : UIEventBase;

public sealed class EventQuestBadge : UIEventBase;

public sealed class EventFriendBadge : UIEventBase;

public sealed class EventMailBadge : UIEventBase;

public sealed class EventBattlePassBadge : UIEventBase;

public sealed class EventAttendBadge : UIEventBase;

public sealed class EventActorSpeciesBadge : UIEventBase;

public sealed class AllEventWidgetBadge : UIEventBase;

public sealed class FreeItemCharacterBadge : UIEventBase;

public sealed class FreeItemHartBadge : UIEventBase;

public sealed class FreeItemGoldBadge : UIEventBase;

public sealed class FreeItemPackageBadge : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class WorldExpansionBadge : UIEventBase;

public sealed class EventGuildBadgeRefresh : UIEventBase;
