using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>Scores and hits that float over the board.</summary>
public sealed class UIWindowStageText : UIBaseWindow;
