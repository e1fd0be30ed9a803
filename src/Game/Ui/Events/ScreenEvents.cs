namespace Brambello.Game.Ui.Events;

/// <summary>The back key went down.</summary>
public sealed class EventEscape : UIEventBase;

public sealed class EventSceneExit : UIEventBase;

/// <summary>Texts and fonts are those of another language now.</summary>
public sealed class EventLangueChange : UIEventBase;

/// <summary>Hearts, gold or other goods changed.</summary>
public sealed class EventGoodsChange : UIEventBase;

/// <summary>A good moment to write the player's state, if it changed.</summary>
public sealed class UIWriteCacingEvent : UIEventBase;

/// <summary>A window begins to close: <see cref="UICloseData"/>.</summary>
public sealed class UICloseEvent : UIEventBase;

/// <summary>Whether a banner may be shown: <see cref="UIActiveBannerData"/>.</summary>
public sealed class UIActiveBannerEvent : UIEventBase;

/// <summary>The game goes on without the server.</summary>
public sealed class EventLocalMode : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventLogin : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventGameCenterLogin : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventConnectedPlatform : UIEventBase;

public sealed class EventInternet : UIEventBase;

/// <summary>A line for the simulator's log: <see cref="SimulatorLogEventData"/>.</summary>
public sealed class DebugLogEvent : UIEventBase;
