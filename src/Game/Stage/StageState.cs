namespace Brambello.Game.Stage;

/// <summary>Where a stage stands. Touches reach its board only while it is started.</summary>
public enum StageState { Idle, Started, Finished, PhaseTransStarted, PhaseTransFinished, PhaseTrans, Paused }

/// <summary>What an item asks of the stage: to be aimed, and then to act undisturbed.</summary>
public enum BoosterModeType { InputMode, InputExit, ActionMode, ActionExit }
