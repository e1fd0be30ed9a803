using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Text;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

public readonly record struct UIWindowToastData(int mMessage, float mDuration, float mStartDelay, string mMessageS) : IUIInfoData;

/// <summary>A short message that fades by itself and is in nobody's way.</summary>
public class UIWindowToast : UIBaseWindow
{
    private const float LandscapeScale = 1.45f;
    private const char FirstWideLetter = '\u2e80';

    /// <summary>Shows and hides it; its curve says how.</summary>
    public AlphaTween? mTweenAlpha;

    public Label? mLabelToastMessage;
    public Node? mViewModeScale;

    /// <summary>The background, which keeps the margin around the message that its template gives it.</summary>
    public Widget? mGround;

    /// <summary>The widest line in units, and the height of one.</summary>
    public int mLandscapeMaxSizeX = 900, mPortraitMaxSizeX = 600, mHeihtSize = 50;

    private Vector2? groundMargin;

    public override bool IgnoreBanner => true;

    public static void Open(string message, float duration, SortingLayerType sortingLayerType = SortingLayerType.None,
        LayerInOrderType layerInOrderType = LayerInOrderType.None) =>
        UIManager.Instance.OpenModalWindow<UIWindowToast>(
            new UIWindowToastData(mMessage: 0, duration, mStartDelay: 0, message), sortingLayerType, layerInOrderType);

    /// <summary>Shows a text of the tables for as long as it takes to read.</summary>
    public static void Show(int text) => Show(GameTableManager.GetText(text));

    public static void Show(string message) => Open(message, SecondsToRead(message));

    /// <summary>The toast fades in and out within this time. Chinese, Japanese and Korean say as much in half the characters.</summary>
    protected static float SecondsToRead(string message) => 0.8f + message.Sum(static letter => letter < FirstWideLetter ? 0.04f : 0.08f);

    public override void SetInfo(IUIInfoData? data)
    {
        if (data is null)
            return;

        base.SetInfo(data);
        if (mTweenAlpha is null || mLabelToastMessage is null || data is not UIWindowToastData toast)
            return;

        if (mViewModeScale is not null)
            mViewModeScale.LocalScale = new(SceneWorld.Screen.IsLandscape ? LandscapeScale : 1);
        (mTweenAlpha.duration, mTweenAlpha.delay) = (toast.mDuration, toast.mStartDelay);
        mTweenAlpha.Restart();
        mTweenAlpha.FinishedOnce = Close;
        Fit(mLabelToastMessage, toast.mMessageS);
    }

    /// <summary>A control on the toast closes it with this.</summary>
    [Operation]
    public void CloseImmediate()
    {
        if (mTweenAlpha is not null)
        {
            mTweenAlpha.FinishedOnce = null;
            mTweenAlpha.JumpToEnd();
        }

        Close();
    }

    /// <summary>Destroys the toast: the next one is a new object.</summary>
    public override void InActive()
    {
        base.InActive();
        UIManager.Instance.RemovePoolDestroy(this);
    }

    private void Fit(Label label, string message)
    {
        if (mGround is not null)
            groundMargin ??= mGround.Size - label.Size;
        label.Overflow = Overflow.ResizeFreely;
        label.Text = message;
        int widest = SceneWorld.Screen.IsLandscape ? mLandscapeMaxSizeX : mPortraitMaxSizeX;
        int lines = (int)MathF.Ceiling(label.PrintedSize.X / widest);
        if (lines > 1)
        {
            label.Overflow = Overflow.Shrink;
            label.Size = new(widest, lines * mHeihtSize);
        }

        if (mGround is not null)
            mGround.Size = label.Size + groundMargin!.Value;
    }

    [GallerySample]
    internal static void Sample() => Open(GameTableManager.GetText(100000116), 2);

    [GallerySample("long")]
    internal static void LongSample() => Open(GameTableManager.GetText(TextId.OfflineExplained), 2);
}

/// <summary>The toast of the login, where most of the game is not loaded yet.</summary>
public sealed class UIWindowToastLogin : UIWindowToast
{
    public static new void Show(string message) => Open(message, SecondsToRead(message));

    public static void Open(string message, float duration) =>
        UIManager.Instance.OpenModalWindow<UIWindowToastLogin>(new UIWindowToastData(mMessage: 0, duration, mStartDelay: 0, message));

    [GallerySample]
    internal static void LoginSample() => Open(GameTableManager.GetText(100000116), duration: 2);
}
