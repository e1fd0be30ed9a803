namespace Brambello.Game.Ui.Events;

public sealed class EventWorldChangeRefrsh : UIEventBase;

/// <summary>The sky takes another colour: <see cref="UISkyGridientChengeData"/>.</summary>
public sealed class EventSkyGridientRefrsh : UIEventBase;

public sealed class EventLobbyWorldRefrsh : UIEventBase;

public sealed class EventWorldNaviRefrsh : UIEventBase;

public sealed class EventWorldCameraMove : UIEventBase;

/// <summary>The state of the world's camera has changed: <see cref="IntEventData"/>.</summary>
public sealed class EventCameraState : UIEventBase;

public sealed class WorldActorStateRefrsh : UIEventBase;
