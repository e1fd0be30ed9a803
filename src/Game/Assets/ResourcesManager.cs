using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>
/// Finds assets by their path: in the archives, where it needs its extension, or among the resources built into the game.
/// Their types are the engine's: <see cref="Template"/>, <see cref="Texture"/>, <see cref="Sprite"/>, <see cref="Engine.Sound.Clip"/>,
/// <see cref="Engine.Text.Font"/>, and byte[] for texts.
/// </summary>
public sealed class ResourcesManager : Singleton<ResourcesManager>
{
    private const string BlockSprites = "block_sprite_collect_0";

    private readonly AssetCaches mAssetCaches = new();
    private readonly Dictionary<string, Sprite> mBlockSpriteAtlas = [];

    /// <summary>Does nothing: the call creates the manager, without which no built-in asset is cached.</summary>
    public void Initialize() { }

    /// <summary>Loads an asset; returns null when there is none.</summary>
    public static T? Load<T>(string filePath, bool bundle) where T : class =>
        bundle ? LoadBundle<T>(filePath, cache: false) : LoadResource<T>(filePath, cache: false);

    /// <summary>Loads an asset and keeps it until the next scene.</summary>
    public static T? LoadCache<T>(string filePath, bool bundle) where T : class =>
        bundle ? LoadBundle<T>(filePath, cache: true) : LoadResource<T>(filePath, cache: true);

    /// <summary>Loads an asset from the archives, which cache it in any case.</summary>
    public static T? LoadBundle<T>(string? filePath, bool cache) where T : class =>
        string.IsNullOrEmpty(filePath) || !AssetBundleManager.IsInstance() ? null : AssetBundleManager.Instance.DataResourceLoad<T>(filePath);

    public static T? LoadResource<T>(string filePath, bool cache) where T : class
    {
        string extension = Path.GetExtension(filePath);
        if (extension.Length > 0)
            filePath = filePath.Replace(extension, "");
        return cache && IsInstance() ? Instance.GetCache<T>(filePath) : LoadBuiltIn<T>(filePath);
    }

    /// <summary>Returns a built-in asset from the cache, by its path without extension. One that is missing there is loaded.</summary>
    public T? GetCache<T>(string filePath) where T : class
    {
        if (mAssetCaches.Find<T>(filePath) is { } known)
            return known;

        if (LoadBuiltIn<T>(filePath) is { } asset)
        {
            mAssetCaches.Add(filePath, asset);
            return asset;
        }

        Log.Error($"ResourcesManager.GetAsset() : [{filePath}] 리소스 로딩 에러!");
        return null;
    }

    public void ClearAssetCache() => mAssetCaches.Clear();

    public void Terminate() => ClearAssetCache();

    /// <summary>Lets go of all cached assets, so that those that nothing else uses make room.</summary>
    public static IEnumerator<Wait> UnloadUnusedAssets(bool GCCollect)
    {
        if (IsInstance())
            Instance.ClearAssetCache();
        if (AssetBundleManager.IsInstance())
            AssetBundleManager.Instance.ClearAssetCache();
        yield return Wait.Frame;
        if (!GCCollect)
            yield break;
        GC.Collect();
        yield return Wait.Frame;
    }

    /// <summary>Does the same at the end of a scene, and lets go of the block sprites too.</summary>
    public static IEnumerator<Wait> UnloadUnusedSceneAssets()
    {
        Instance.ClearBlockSpriteAtlas();
        return UnloadUnusedAssets(GCCollect: true);
    }

    /// <summary>Returns false when there are no block sprites.</summary>
    public bool LoadBlockSpriteAtlas()
    {
        if (mBlockSpriteAtlas.Count == 0 && LoadBuiltIn<Atlas>(BlockSprites) is { } atlas)
            foreach (var sprite in atlas.Sprites)
                mBlockSpriteAtlas[sprite.Name] = sprite;
        return mBlockSpriteAtlas.Count > 0;
    }

    public Sprite? GetBlockSprite(string sprName) => LoadBlockSpriteAtlas() ? mBlockSpriteAtlas.GetValueOrDefault(sprName) : null;

    public void ClearBlockSpriteAtlas() => mBlockSpriteAtlas.Clear();

    /// <summary>Whether some component of the object, or of what is shown below it, is of a class that does not exist.</summary>
    public static bool CheckMissingScript(Node? go) => go.Alive()?.GetBelow<MissingComponent>() is not null;

    private static T? LoadBuiltIn<T>(string path) where T : class
    {
        if (typeof(T) == typeof(Shader))
            return Shader.Find(path) as T;
        return Run.Get<SceneWorld>() is { Assets.BuiltIn: { } resources } world ? world.Loader.Load(resources, path, typeof(T)) as T : null;
    }
}
