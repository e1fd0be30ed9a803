/*
 * Shows that the game is busy, either with a text whose dots grow on a timer or with a patch bar
 * and its label. Callers use the static methods, which look up the active window and do nothing
 * without one. Show opens it with the dots, SetProgressGroupShow changes to the bar, the setters
 * feed it, and End closes it. IsDownloading decides how both label and bar read their numbers, so
 * it has to be set before the progress is reported.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby;

/// <summary>
/// Covers the change of scenes and the patch: with dots that come and go, or with a bar. All but <see cref="Show"/> does
/// nothing while it isn't shown.
/// </summary>
public sealed class UIWindowLoading : UIBaseWindow
{
    private const int Opening = 100000125, Downloading = 100000126;
    private const int MostDots = 4;
    private const double DotTime = 0.3;

    public Node? mProgressGroup, mLoadingGroup;
    public Slider? mPatchSlider;
    public Label? mPatchLabel, mLoadingLabel;

    private int mCurrentDownloadCount, mMaxDownloadCount, mLoadingCount;
    private bool mLodingEnd;

    /// <summary>Whether the bar shows how much of one file has come, and not how many files are done.</summary>
    public bool IsDownloading { get; set; }

    public override bool IgnoreBanner => true;

    private static UIWindowLoading? Instance => UIManager.Instance.FindUIWindow<UIWindowLoading>(active: true);

    public static void Show() => UIManager.Instance.OpenModalWindow<UIWindowLoading>()?.ShowDots();

    public static void End()
    {
        // The flag keeps a second End from closing a window that is already on its way out.
        if (Instance is { mLodingEnd: false } window)
            window.LodingEnd();
    }

    /// <summary>
    /// Judged by the window's absence and not by mLodingEnd, so it is also true before the first
    /// Show.
    /// </summary>
    public static bool IsEnded() => Instance is null;

    /// <summary>Puts the bar in the place of the dots.</summary>
    public static void SetProgressGroupShow()
    {
        if (Instance is not { } window)
            return;
        window.ShowGroup(window.mProgressGroup);
        // The dots' label is hidden from here on, so their timer has no more use.
        window.StopDots();
    }

    public static void SetDownloading(bool isDownloading)
    {
        if (Instance is { } window)
            window.IsDownloading = isDownloading;
    }

    public static void SetDownloadCount(int downloadCount, int maxDownloadCount)
    {
        if (Instance is not { } window)
            return;
        (window.mCurrentDownloadCount, window.mMaxDownloadCount) = (downloadCount, maxDownloadCount);
        window.ShowCount();
    }

    /// <summary>
    /// With ofCount at 0, persent moves the bar only while IsDownloading is set; otherwise the bar
    /// stays at the share of finished files.
    /// </summary>
    public static void SetProgress(float persent) => Instance?.ShowBar(persent, ofCount: 0);

    /// <summary>The bar moves on while a file is being opened.</summary>
    public static void SetSyncProgress(float persent) => Instance?.ShowBar(persent, persent);

    public static void SetDownloadProgress(int downloadCount, int maxDownloadCount, float persent)
    {
        SetDownloadCount(downloadCount, maxDownloadCount);
        SetProgress(persent);
    }

    /// <summary>Moves the progress bar and leaves its text as it is.</summary>
    public static void SetDownloadProgress2(int downloadCount, int maxDownloadCount, float persent)
    {
        // Sets the counts directly, because SetDownloadCount would also write the label through
        // ShowCount.
        if (Instance is not { } window)
            return;
        (window.mCurrentDownloadCount, window.mMaxDownloadCount) = (downloadCount, maxDownloadCount);
        window.ShowBar(persent, ofCount: 0);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public bool EndLoadingCheck() => mLodingEnd;

    public void LodingEnd()
    {
        // Set before Close, so that End already sees this window as ended while it closes.
        mLodingEnd = true;
        IsDownloading = false;
        Close();
    }

    public override void SetInfo(IUIInfoData? data)
    {
        (mLodingEnd, IsDownloading) = (false, false);
        if (mPatchSlider is not null)
            mPatchSlider.Value = 0;
        base.SetInfo(data);
    }

    public override void Close()
    {
        // The repeating call belongs to this window and must be cancelled, or AddDot would write
        // into the label just emptied below.
        StopDots();
        mLoadingLabel.SetText("");
        base.Close();
    }

    private void ShowDots()
    {
        ShowGroup(mLoadingGroup);
        // Cancels a timer that still runs from an earlier Show; two at once would add the dots
        // twice as fast.
        StopDots();
        mLoadingCount = 0;
        mLoadingLabel.SetText("");
        SceneWorld.Calls.Every(this, DotTime, DotTime, AddDot);
    }

    private void AddDot()
    {
        // Runs through 0, 1, 2, 3, 4 and back to 0, so a full round takes five ticks of 0.3, which
        // is 1.5.
        mLoadingCount = mLoadingCount == MostDots ? 0 : mLoadingCount + 1;
        mLoadingLabel.SetText(GameTableManager.GetText(TextId.PleaseWait) + new string('.', mLoadingCount));
    }

    private void StopDots() => SceneWorld.Calls.Cancel(this);

    private void ShowGroup(Node? shown)
    {
        mProgressGroup.SetActiveSelf(shown == mProgressGroup);
        mLoadingGroup.SetActiveSelf(shown == mLoadingGroup);
    }

    private void ShowCount()
    {
        // The count appears only for downloads and from the first file on: 3 of 10 gives "(3/10)",
        // while 0 of 10 gives no count.
        string count = IsDownloading && mCurrentDownloadCount > 0 ? $"({mCurrentDownloadCount}/{mMaxDownloadCount})" : "";
        mPatchLabel.SetText(GameTableManager.GetText(IsDownloading ? Downloading : Opening) + count);
    }

    private void ShowBar(float ofFile, float ofCount)
    {
        if (mPatchSlider is null)
            return;
        // With 3 of 10 files and 0.6 of the current one, a download shows 0.6. Otherwise the bar
        // shows 0.3, or 0.36 when SetSyncProgress passes the 0.6 as ofCount too. A maximum of 0
        // gives an empty bar instead of a division by zero.
        mPatchSlider.Value = IsDownloading ? ofFile : mMaxDownloadCount > 0 ? (mCurrentDownloadCount + ofCount) / mMaxDownloadCount : 0;
    }

    [GallerySample]
    internal static void Sample() => Show();

    [GallerySample("download")]
    internal static void DownloadSample()
    {
        Show();
        SetProgressGroupShow();
        // Has to come before the progress, since label and bar are worked out from this flag when
        // the numbers arrive.
        SetDownloading(true);
        SetDownloadProgress(downloadCount: 3, maxDownloadCount: 10, persent: 0.6f);
    }
}
