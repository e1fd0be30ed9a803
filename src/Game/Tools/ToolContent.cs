using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Game.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools;

/// <summary>Brings up the packaged content for scenes that begin without login and patch.</summary>
public static class ToolContent
{
    public static bool IsLoaded => GameTableManager.Instance.SystemConf is not null && GameTableManager.Instance.FindTable<BlockData>() is not null;

    /// <summary>Opens the archives and loads all tables. When the archives can't be opened, it logs an error and loads none.</summary>
    public static IEnumerator<Wait> Load()
    {
        ResourcesManager.Instance.Initialize();
        AssetBundleManager.Instance.Initialize();
        GameTableManager.Instance.Initialize();
        bool isOpen = false;
        yield return Wait.For(AssetBundleManager.Instance.PatchChecksumProcess());
        yield return Wait.For(AssetBundleManager.Instance.PatchAssetPreloadProcess((_, _) => isOpen = true, onFallback: null));
        if (!isOpen)
        {
            Log.Error("The packaged archives can't be opened.");
            yield break;
        }

        foreach (object? _ in GameTableManager.Instance.LoadResourcesTables())
            yield return Wait.Frame;
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
            yield return Wait.Frame;
    }

    /// <summary>The same for a scene with panels, which also needs a wide window.</summary>
    public static IEnumerator<Wait> LoadForPanels()
    {
        SceneWorld.Current.Screen.Orientation = ScreenOrientation.LandscapeLeft;
        yield return Wait.For(LoadWithFontsAndSounds());
    }

    public static IEnumerator<Wait> LoadWithFontsAndSounds()
    {
        SoundManager.Instance.Initialize();
        LocailManager.Instance.Initialize();
        yield return Wait.For(Load());
        LocailManager.Instance.LoadResourceFont();
    }
}
