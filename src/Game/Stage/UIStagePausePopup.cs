using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>The stage stands still: go on, begin again, or leave.</summary>
public sealed class UIStagePausePopup : UIBasePopup;
