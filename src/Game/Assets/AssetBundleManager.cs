using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>The archives that the game's content comes in: which are open, and which of them holds an asset.</summary>
public sealed partial class AssetBundleManager : MonoSingleton<AssetBundleManager>
{
    /// <summary>The folder in which all paths in the archives begin.</summary>
    private const string Root = "Assets/Datas/";

    private const string Fonts = "fonts";

    /// <summary>In the order in which they were opened: of two that hold the same path the first one counts.</summary>
    private readonly List<AssetFromBundle> mAssetBundles = [];

    private readonly AssetCaches mAssetCaches = new();

    public void Initialize() => ClearAssetCache();

    /// <summary>
    /// Loads an asset; returns null when no open archive has it. Its path starts below the content's root, has its extension, and may be in any
    /// letter case.
    /// </summary>
    public T? DataResourceLoad<T>(string path) where T : class
    {
        path = Root + path;
        if (FindBundle(path) is not { } bundle)
            return null;
        if (mAssetCaches.Find<T>(path) is { } known)
            return known;
        if (bundle.LoadAsset(path, typeof(T)) is not T asset)
            return null;

        if (bundle.Assetbundle.Name is not ("tables" or "stagetemplate"))
            mAssetCaches.Add(path, asset);
        return asset;
    }

    /// <summary>Whether some open archive has an asset of this path.</summary>
    public bool Contains(string path) => FindBundleName(Root + path) != "";

    /// <summary>Returns the name of the open archive that has an asset, by its whole path; empty when none has it.</summary>
    public string FindBundleName(string path) => FindBundle(path)?.Assetbundle.Name ?? "";

    /// <summary>Releases an asset, given by its whole path. An archive of which nothing is used any more is closed.</summary>
    public void UnLoadAsset(string path)
    {
        if (FindBundle(path) is not { } bundle || bundle.UnloadAsset())
            return;
        bundle.Unload();
        mAssetBundles.Remove(bundle);
    }

    public void ClearAssetCache() => mAssetCaches.Clear();

    /// <summary>Opens an archive that came with the game; nothing happens when there is none.</summary>
    public void LoadFileAssetBundle(string bundleName)
    {
        if (!IsOpen(bundleName) && LoadBundleFromFile(bundleName) is { } archive)
            Register(archive);
    }

    private static Archive? LoadBundleFromFile(string bundleName)
    {
        try
        {
            return Archive.Open(BuiltInPath(bundleName));
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning(e.Message);
            return null;
        }
    }

    /// <summary>Opens an archive that came with the game, in the background.</summary>
    private static Background<Archive> LoadBundleFromFileSync(string bundleName) => Archive.OpenInBackground(BuiltInPath(bundleName));

    private static string BuiltInPath(string bundleName) =>
        ResourceUtils.ToStreamingAssetsPath($"{ResourceUtils.BUILT_ASSETS_DIR}/{bundleName}");

    private AssetFromBundle? FindBundle(string path) => mAssetBundles.Find(bundle => bundle.Assetbundle.Find(path) is not null);

    private bool IsOpen(string bundleName) => mAssetBundles.Exists(bundle => bundle.Assetbundle.Name == bundleName);

    private void Register(Archive archive)
    {
        SceneWorld.Assets.Open(archive);
        mAssetBundles.Add(new AssetFromBundle(archive));
    }

    /// <summary>Makes ready for a patch, which needs all archives closed.</summary>
    public void Release(bool unload)
    {
        ClearPatch();
        if (unload)
            CloseBundles();
    }

    /// <summary>Closes all archives but the fonts, which labels go on using.</summary>
    private void CloseBundles()
    {
        ClearAssetCache();
        foreach (var bundle in mAssetBundles)
            if (bundle.Assetbundle.Name != Fonts)
                bundle.Unload();
        mAssetBundles.RemoveAll(static bundle => bundle.Assetbundle.Name != Fonts);
    }
}
