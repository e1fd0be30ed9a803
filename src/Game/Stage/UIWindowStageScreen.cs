using Brambello.Engine.Templates;
using Brambello.Game.Core.Scenes;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>What stands around the board.</summary>
public sealed class UIWindowStageScreen : UIBaseWindow
{
    public override bool OnKeyEscapeExcute()
    {
        OnHomeClick();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void OnHomeClick() => GameSceneManager.Instance.GamePlayEnd();
}
