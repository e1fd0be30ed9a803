namespace Brambello.Game.Ui.Events;

/// <summary>A text floats over the board: <see cref="StageTextData"/>.</summary>
public sealed class EventStageText : UIEventBase;

/// <summary>The character shows how it feels: <see cref="ExpressionData"/>.</summary>
public sealed class EventChangeExpression : UIEventBase;

/// <summary>The frame of another mode: <see cref="IntEventData"/>, the mode less one.</summary>
public sealed class EventStageFrameMode : UIEventBase;

public sealed class EventSkillCancel : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventSkillInput : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventSkillCharge : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventSkillProgress : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventSkillProgressRefresh : UIEventBase;

public sealed class InGameSkillUseCountRefresh : UIEventBase;

/// <summary>The game doesn't use it yet.</summary>
public sealed class EventStageHandleInputPress : UIEventBase;

public sealed class EventStageHandleInputTouch : UIEventBase;

public sealed class EventStageHandleInputDrag : UIEventBase;
