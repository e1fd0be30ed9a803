using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>Shows how a stage ended, from <see cref="UIGameReultData"/>.</summary>
public abstract class UIWindowGameResultBase : UIBaseWindow;

public sealed class UIWindowGameResultNormal : UIWindowGameResultBase;

public sealed class UIWindowGameResultChallenge : UIWindowGameResultBase;
