using Brambello.Engine.Templates;
using Brambello.Game.Ui;

namespace Brambello.Game.Daily.BattlePass;

/// <summary>Tells how medals are won. Only its buttons close it.</summary>
[GallerySample]
public sealed class UIGetMedalExplainPopup : UIBaseWindow
{
    public static UIGetMedalExplainPopup? ShowMedalExplainPopup() => UIManager.Instance.OpenModalWindow<UIGetMedalExplainPopup>();

    [Operation]
    public void OnClose() => Close();

    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;
}
