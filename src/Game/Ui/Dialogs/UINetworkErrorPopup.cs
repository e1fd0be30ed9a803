using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Flow;
using Brambello.Game.Stage;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>Says what went wrong with the connection. A stage that is being played stands still meanwhile.</summary>
public sealed class UINetworkErrorPopup : UIBaseWindow
{
    public Label? mTitle, mDescription, mButtonName;

    /// <summary>Whether this popup has stopped the stage, which goes on when it closes.</summary>
    private bool mUsePauge;

    /// <summary>Null when one is shown already, which then stays as it is.</summary>
    public static UINetworkErrorPopup? OpenModal(int title, int descripition, int buttonName, Action? callBack) =>
        UIManager.Instance.FindUIWindow<UINetworkErrorPopup>(active: true) is null ? Open(title, descripition, buttonName, callBack, -1) : null;

    /// <summary>Says that the server can't be reached.</summary>
    public static void OpenNoConnection() => OpenModal(TextId.Notice, TextId.NetworkError, TextId.Confirm, callBack: null);

    /// <summary>Opens the popup. An error number from 0 on is added to the text.</summary>
    public static UINetworkErrorPopup? Open(int title, int descripition, int buttonName, Action? callBack, int errNum)
    {
        var popup = UIManager.Instance.OpenModalWindow<UINetworkErrorPopup>();
        popup?.SetData(title, descripition, buttonName, callBack, errNum);
        return popup;
    }

    public void SetData(int title, int descripition, int buttonName, Action? callBack, int errNum)
    {
        string text = GameTableManager.GetText(descripition);
        mTitle.SetText(GameTableManager.GetText(title));
        mDescription.SetText(errNum >= 0 ? $"{text}[{errNum}]" : text);
        mButtonName.SetText(GameTableManager.GetText(buttonName));
        SetCloseCallBack(callBack);
    }

    public override void SetInfo(IUIInfoData? data)
    {
        if (IsStagePlayed())
        {
            mUsePauge = true;
            PuzzleStageManager.Instance.OnChangeStageState(StageState.Paused);
        }

        base.SetInfo(data);
    }

    [Operation]
    public void OnConfirm() => Close();

    public override void Close()
    {
        if (mUsePauge && PuzzleStageManager.Instance.CurrentStageState == StageState.Paused)
            PuzzleStageManager.Instance.OnChangeStageState(StageState.Started);
        mUsePauge = false;
        base.Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        Close();
        return true;
    }

    private static bool IsStagePlayed() =>
        GameSceneManager.IsInstance() && GameSceneManager.Instance.GetCurSceneType() == GameSceneType.StageScene
        && PuzzleStageManager.Instance.CurrentStageState == StageState.Started;

    [GallerySample]
    internal static void Sample() =>
        Open(title: TextId.ConnectionTrouble, descripition: TextId.NetworkError, buttonName: TextId.TryAgain, callBack: null, errNum: 1004);
}
