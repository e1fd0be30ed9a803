using System.Globalization;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Assets;

/// <summary>
/// Brings archives and clips up to the server's state, in four steps that the patch scene plays one after the other.
/// Without a login or a server's word on where content lies, the game goes on with what it has.
/// </summary>
public sealed partial class AssetBundleManager
{
    /// <summary>The only error of a patch. The number is also the id of the text that reports it.</summary>
    private const int PatchFailed = 100000076;

    private const int RetryMessage = 100000147;

    /// <summary>What the checksum found missing: archives, then clips.</summary>
    private readonly List<BundleHash> mDownloadList = [];

    /// <summary>Files that the present step is done with.</summary>
    private int mPatchCount;

    private int mBundleCount;

    /// <summary>Bytes to download.</summary>
    public ulong BundleVolume { get; private set; }

    /// <summary>Step 1: finds out what there should be and what of it is missing.</summary>
    public IEnumerator<Wait> PatchChecksumProcess()
    {
        ClearPatch();
        yield return Wait.For(LoadAssetsManifest());
        yield return Wait.For(LoadVideoManifest());
        mBundleCount = mAssetBundleHashs.Count + mVideoBundleHashs.Count;
        foreach (var entry in Missing(mAssetBundleHashs).Concat(Missing(mVideoBundleHashs)))
            AddDownloadData(entry);
    }

    private void AddDownloadData(BundleHash entry)
    {
        mDownloadList.Add(entry);
        BundleVolume += entry.size;
    }

    /// <summary>Step 2: brings the missing archives into the cache. A retry begins at step 1, for other content may have gone out meanwhile.</summary>
    public IEnumerator<Wait> PatchAssetDownloadProcess(Action<int>? onFallback)
    {
        if (mAssetBundleHashs.Count == 0)
            onFallback?.Invoke(PatchFailed);
        if (mAssetBundleHashs.Count == 0 || !IsOnlineMode())
            yield break;

        AddAssetCache(CachedAssetsVersion);
        foreach (var entry in Missing(mAssetBundleHashs))
        {
            yield return Wait.For(Follow(LoadBundleFromCacheOrDownload(entry), archive =>
            {
                archive.Dispose();
                SetCached(entry, isThere: true);
            }, part => LoadingProgressCallBack(entry, part)));
            if (!entry.loaded)
            {
                yield return Wait.For(RetryFromChecksum(onFallback));
                yield break;
            }

            UIWindowLoading.SetDownloadProgress(++mPatchCount, mDownloadList.Count, 1);
            yield return Wait.Frame;
        }

        yield return Wait.Frame;
    }

    /// <summary>Step 3: the missing clips, with the same retry. One that stays missing is replaced by the package's of the same name.</summary>
    public IEnumerator<Wait> PatchVideoDownloadProcess(Action<int>? onFallback)
    {
        if (mVideoBundleHashs.Count == 0)
            onFallback?.Invoke(PatchFailed);
        string address = mBuiltVideoManifest is null ? ""
            : Configuration?.GetResourcePatchUrl($"{ResourceUtils.VIDEO_DIR}/{mBuiltVideoManifest.mBundleVersion}") ?? "";
        foreach (var entry in Missing(mVideoBundleHashs))
        {
            LoadingProgressCallBack(entry, persent: 0);
            if (address.Length > 0 && IsOnlineMode())
            {
                bool hasArrived = false;
                yield return Wait.For(DownloadAssetFromCDN(AddressOf(address, entry), data =>
                {
                    hasArrived = ContentHash.Of(data).IsLowerEquals(entry.hashCode);
                    if (hasArrived)
                        AddVideoCache(entry, data);
                }, part => LoadingProgressCallBack(entry, part), (long)entry.size));
                if (!hasArrived)
                {
                    yield return Wait.For(RetryFromChecksum(onFallback));
                    yield return Wait.For(PatchVideoDownloadProcess(onFallback));
                    yield break;
                }
            }

            if (!entry.loaded)
            {
                mBuiltVideoManifest?.CopyBundleHashFromName(entry);
                onFallback?.Invoke(PatchFailed);
            }

            UIWindowLoading.SetDownloadProgress(++mPatchCount, mDownloadList.Count, 1);
            yield return Wait.Frame;
            yield return Wait.Frame;
        }

        yield return Wait.Frame;
    }

    /// <summary>Tells the player of the failure, and then goes through steps 1 and 2.</summary>
    private IEnumerator<Wait> RetryFromChecksum(Action<int>? onFallback)
    {
        yield return Wait.For(WaitDownloadRetryPopup());
        yield return Wait.For(PatchChecksumProcess());
        LoadingProgressGroupShow(isDownloading: true);
        yield return Wait.For(PatchAssetDownloadProcess(onFallback));
    }

    /// <summary>Step 4: opens every archive. When one is still missing, those of the package are opened instead, all of them.</summary>
    public IEnumerator<Wait> PatchAssetPreloadProcess(Action<int, int>? onComplete, Action<int>? onFallback)
    {
        mPatchCount = 0;
        LoadingProgressGroupShow(isDownloading: false);
        UIWindowLoading.SetDownloadProgress(downloadCount: 0, mAssetBundleHashs.Count, persent: 0);
        yield return Wait.Frame;
        if (CheckCachedAssetsFallback())
        {
            mAssetBundleHashs.Clear();
            mBuiltAssetsManifest?.ChecksumHash(mAssetBundleHashs);
        }

        foreach (var entry in mAssetBundleHashs.Values)
        {
            bool wasOpen = IsOpen(entry.name);
            if (!wasOpen)
                yield return Wait.For(Follow(OpenBundle(entry), Register, UIWindowLoading.SetSyncProgress));
            if (!IsOpen(entry.name))
                break;

            mPatchCount++;
            if (wasOpen)
                continue;

            UIWindowLoading.SetDownloadProgress(mPatchCount, mAssetBundleHashs.Count, 1);
            yield return Wait.Frame;
            yield return Wait.Frame;
        }

        if (mPatchCount > 0 && mPatchCount == mAssetBundleHashs.Count)
        {
            onComplete?.Invoke(mPatchCount, mBundleCount);
            yield break;
        }

        CloseBundles(); // the next attempt may take others, and they must fit together
        onFallback?.Invoke(PatchFailed);
    }

    /// <summary>Whether some archive is missing.</summary>
    public bool CheckCachedAssetsFallback() => mAssetBundleHashs.Count == 0 || Missing(mAssetBundleHashs).Any();

    /// <summary>Lets the loading window count downloads, or archives that are opened.</summary>
    public void LoadingProgressGroupShow(bool isDownloading)
    {
        UIWindowLoading.SetDownloading(isDownloading);
        UIWindowLoading.SetProgressGroupShow();
        UIWindowLoading.SetDownloadCount(downloadCount: 0, mDownloadList.Count);
    }

    /// <summary>Whether the player is logged in and the server has told where content lies.</summary>
    private static bool IsOnlineMode() => GameAccountManager.IsLogging() && Configuration?.GetPatchPlatformUrl() is { Length: > 0 };

    private static IEnumerable<BundleHash> Missing(OrderedDictionary<string, BundleHash> table) => table.Values.Where(static entry => !entry.loaded);

    private static string AddressOf(string folder, BundleHash entry) => $"{folder.TrimEnd('/')}/{Uri.EscapeDataString(entry.name)}";

    /// <summary>Asks for a manifest until it comes or the session ends.</summary>
    private static IEnumerator<Wait> DownloadAssetsManifest(string? url, Action<BundleManifest> onCompleted)
    {
        BundleManifest? manifest = null;
        while (IsOnlineMode())
        {
            yield return Wait.For(DownloadAssetFromCDN(url ?? "", data => manifest = BundleManifest.Read(data)));
            if (manifest is not null)
                break;
            yield return Wait.For(WaitDownloadRetryPopup());
        }

        if (manifest is not null)
            onCompleted(manifest);
    }

    private static IEnumerator<Wait> DownloadAssetFromCDN(string uri, Action<byte[]> onCompleted, Action<float>? onProgress = null,
        long longest = Http.LongestResponse) => Follow(Http.Get(uri, longest), onCompleted, onProgress);

    private Background<Archive> LoadBundleFromCacheOrDownload(BundleHash entry, bool download = true) =>
        mArchiveCache.Load(download ? AddressOf(CachedDownloadUrl, entry) : null, entry.name, entry.hashCode, (long)entry.size);

    private Background<Archive> OpenBundle(BundleHash entry) => entry.cache == AssetCacheType.Built
        ? LoadBundleFromFileSync(entry.name)
        : LoadBundleFromCacheOrDownload(entry, IsOnlineMode());

    /// <summary>Waits for work in the background, and hands over its result when it succeeds.</summary>
    private static IEnumerator<Wait> Follow<T>(Background<T> work, Action<T> onCompleted, Action<float>? onProgress = null) where T : class
    {
        using (work)
        {
            while (!work.IsDone)
            {
                onProgress?.Invoke(work.Progress);
                yield return Wait.Frame;
            }

            if (work.Result is { } result)
                onCompleted(result);
            else
                Log.Warning(work.Error?.Message ?? "");
        }
    }

    /// <summary>Tells of the failure until the player has closed the window.</summary>
    private static IEnumerator<Wait> WaitDownloadRetryPopup()
    {
        var popup = UINetworkErrorPopup.Open(TextId.ConnectionTrouble, RetryMessage, TextId.TryAgain, callBack: null, errNum: -1);
        if (popup is null)
            yield return Wait.Real(1);
        yield return Wait.Until(() => popup.Gone() || !popup.Node.Active);
        yield return Wait.Frame;
    }

    /// <summary>Shows how far a download has come, to the player and to the developer.</summary>
    private void LoadingProgressCallBack(BundleHash entry, float persent)
    {
        if (entry.size == 0)
            return;
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"================== [{entry.name}][{persent}]"));
        UIWindowLoading.SetDownloadProgress2(mPatchCount, mDownloadList.Count, persent);
    }

    private void ClearPatch()
    {
        BundleVolume = 0;
        mBundleCount = 0;
        mPatchCount = 0;
        mDownloadList.Clear();
        mAssetBundleHashs.Clear();
        mVideoBundleHashs.Clear();
    }
}
