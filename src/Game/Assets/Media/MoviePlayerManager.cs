using System.Globalization;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Engine.Video;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Assets.Media;

public enum CdnType { NoneCdn, Ova }

/// <summary>
/// Plays films: short clips in a window's own player, the opening and the episodes on the film screen. Episodes come from the
/// content server, or from files that were saved.
/// </summary>
public sealed class MoviePlayerManager : MonoSingleton<MoviePlayerManager>
{
    /// <summary>The index of episode 0.</summary>
    public const int mStartOvaIndex = 88000;

    private const string UseSaveKey = "Ova_UseSave";
    private const float TurnFadeSeconds = 0.5f, TurnSeconds = 0.1f;

    private UIMovieScreen? mMovieScreen;
    private Action<bool>? mStopCallback;
    private bool? mIsUseStreaming_inner;

    public bool mIsOpeningVideo { get; private set; }

    /// <summary>Whether episodes come from the server, instead of from saved files.</summary>
    public bool mIsUseStreaming
    {
        get => mIsUseStreaming_inner ??= Settings.Has(UseSaveKey) && Settings.GetInt(UseSaveKey) == 0;
        set
        {
            if (mIsUseStreaming == value)
                return;
            mIsUseStreaming_inner = value;
            Settings.Set(UseSaveKey, value ? 0 : 1);
        }
    }

    private static SettingsStore Settings => Run.Of<SettingsStore>();

    private static bool IsKorean => LocailManager.Instance.GetLanguageCode() == LanguageType.Korean;

    private static string OvaPath => ResourceUtils.ToCacheAssetsPath("ova");

    /// <summary>Finds the film screen; before this nothing plays there.</summary>
    public void Initialize()
    {
        mIsOpeningVideo = LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_OPENING_VIDEO_ON, 1) == 1;
        if (UIRootDontDestory.GetTransform()?.GetBelow<UIMovieScreen>(hiddenToo: true) is not { } screen)
            return;
        mMovieScreen = screen;
        screen.AttachPlayer(OnClickStopMovie);
    }

    /// <summary>Plays a patched clip over and over in a window's own player; nothing happens when there is no such clip.</summary>
    public void BundlePlayVideo(VideoPlayer video, string fileName)
    {
        string address = AssetBundleManager.Instance.GetVideoURLFromCache(fileName);
        if (address.Length == 0)
            return;

        video.Address = address;
        video.Loop = true;
        video.Play();
    }

    /// <summary>Plays the opening. The callback gets true when it has ended, false when it can't be played.</summary>
    public void ResourcePlayMovie(string filePath, Action<bool>? reachedback)
    {
        if (mMovieScreen.Alive()?.OnPlay(ResourcesManager.Load<VideoClip>(filePath, bundle: false)) == true)
            MovieOnAction(reachedback);
        else
            reachedback?.Invoke(false);
    }

    /// <summary>Plays an episode. Without a film screen nothing happens, and nobody is called.</summary>
    public void StreamingPlayMovie(int index, Action<bool>? reachedback)
    {
        if (mMovieScreen.Gone())
            return;

        if (GameTableManager.GetNullableData<OvaTable>(index) is not { } row)
        {
            reachedback?.Invoke(false);
            return;
        }

        bool online = WebManager.IsConnectInternet();
        string source = !mIsUseStreaming ? GetSavedFile(index) : online ? GetStreamingPath(index) : "";
        if (source.Length > 0 && mMovieScreen.OnPlay(source, row.subtitles))
            MovieOnAction(reachedback);
        else if (online && !mIsUseStreaming)
            DownloadMovie();
        else
        {
            if (!online)
                UINetworkErrorPopup.OpenModal(TextId.Notice, TextId.NetworkError, TextId.Confirm, callBack: null);
            reachedback?.Invoke(false);
        }
    }

    /// <summary>Ends the film. A screen on its side is turned upright first, behind a fade.</summary>
    public void StopMovie()
    {
        if (!SceneWorld.Screen.IsLandscape)
        {
            EndMovie();
            return;
        }

        SceneWorld.Screen.Orientation = ScreenOrientation.Portrait;
        UIFade.FadeIn(TurnFadeSeconds, delayStart: 0, delayTillEnd: 0);
        StopAll();
        SceneWorld.Calls.After(this, TurnSeconds, EndMovie);
    }

    public void OnClickStopMovie()
    {
        if (mMovieScreen.Alive()?.mMovieClip.Alive() is not null)
            StopMovie();
    }

    public bool IsPlaying() => mMovieScreen.Alive()?.IsPlaying() == true;

    public void SetOpeningVideoShow(bool isShow)
    {
        if (mIsOpeningVideo == isShow)
            return;
        mIsOpeningVideo = isShow;
        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_OPENING_VIDEO_ON, isShow ? 1 : 0);
    }

    public string GetStreamingPath(int index) =>
        GameTableManager.GetNullableData<OvaTable>(index) is { } row && GetPathCDN(row) is { Length: > 0 } path
            ? $"{GameConfiguration.Load()?.VideoURL}/{path}"
            : "";

    /// <summary>Returns the address of an episode on the server; weak devices get a smaller file.</summary>
    public static string GetPathCDN(OvaTable row)
    {
        string[]? paths = IsKorean ? row.kr : row.jp;
        int quality = PlatformServices.Instance.Device.IsLowSpecification ? 1 : 0;
        return paths.IsInOfRange(quality) ? paths[quality] : "";
    }

    public static string GetSaveFileFullPath(int index) => string.Create(CultureInfo.InvariantCulture, $"{OvaPath}/{index}{(IsKorean ? "kr" : "jp")}.mp4");

    /// <summary>The size of an episode's file.</summary>
    public static float GetFileMb(CdnType cdn, int index) =>
        cdn == CdnType.Ova && GameTableManager.GetNullableData<OvaTable>(index) is { } row ? (IsKorean ? row.mb_kr : row.mb_jp) : 0;

    public static bool IsExistOvaFile(int index) => File.Exists(GetSaveFileFullPath(index));

    /// <summary>Whether a file is named like a saved episode.</summary>
    public static bool IsOvaFile(string? path)
    {
        if (path.IsNullOrEmpty() || Path.GetExtension(path) != ".mp4")
            return false;

        string name = Path.GetFileNameWithoutExtension(path);
        return (name.EndsWith("kr", StringComparison.Ordinal) || name.EndsWith("jp", StringComparison.Ordinal))
            && int.TryParse(name.AsSpan(0, name.Length - 2), NumberStyles.None, CultureInfo.InvariantCulture, out int index)
            && GameTableManager.IsContainsData<OvaTable>(index);
    }

    public static bool IsExistOvaFiles() => OvaFiles().Any();

    public static void DeleteOvaFiles()
    {
        foreach (string file in OvaFiles().ToArray())
            File.Delete(file);
    }

    public static int GetOvaNum(int ovaIndex) => ovaIndex - mStartOvaIndex;

    private void EndMovie()
    {
        SceneWorld.Calls.Cancel(this);
        StopAll();
        mMovieScreen.Alive()?.OnStop();
        mStopCallback?.Invoke(true);
    }

    private static string GetSavedFile(int index) => IsExistOvaFile(index) ? GetSaveFileFullPath(index) : "";

    private static IEnumerable<string> OvaFiles() => Directory.Exists(OvaPath) ? Directory.EnumerateFiles(OvaPath).Where(IsOvaFile) : [];

    /// <summary>There is nowhere to fetch episodes from yet: only the film screen closes.</summary>
    private void DownloadMovie() => mMovieScreen.SetActiveSelf(false);

    /// <summary>Waits for the film to end.</summary>
    private void MovieOnAction(Action<bool>? reachedback)
    {
        mStopCallback = reachedback;
        StopAll();
        Start(Watch());

        IEnumerator<Wait> Watch()
        {
            yield return Wait.Until(IsPlaying);
            yield return Wait.Until(() => !IsPlaying());
            StopMovie();
        }
    }
}
