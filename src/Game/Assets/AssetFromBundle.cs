using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Assets;

/// <summary>An open archive, and what was loaded from it for as long as somebody uses it.</summary>
internal sealed class AssetFromBundle(Archive archive)
{
    private readonly Dictionary<string, WeakReference<object>> mAssetMap = new(StringComparer.OrdinalIgnoreCase);
    private int mReferenceCount;

    public Archive Assetbundle => archive;

    /// <summary>Loads an asset. One that is in use is returned again, whatever type is asked for.</summary>
    public object? LoadAsset(string assetName, Type type)
    {
        if (mAssetMap.TryGetValue(assetName, out var used) && used.TryGetTarget(out object? asset) && !IsDestroyed(asset))
            return asset;

        asset = SceneWorld.Current.Loader.Load(archive, assetName, type);
        mReferenceCount++;
        if (asset is not null)
            mAssetMap[assetName] = new(asset);
        return asset;
    }

    /// <summary>Closes the archive, and destroys the textures from it.</summary>
    public void Unload()
    {
        foreach (var used in mAssetMap.Values)
            if (used.TryGetTarget(out object? asset))
                TextureOf(asset)?.Destroy();
        mAssetMap.Clear();
        SceneWorld.Current.Assets.Close(archive);
        archive.Dispose();
    }

    /// <summary>Releases one asset; returns false when it was the last one.</summary>
    public bool UnloadAsset() => --mReferenceCount > 0;

    private static bool IsDestroyed(object asset) => TextureOf(asset) is { Destroyed: true };

    private static Texture? TextureOf(object asset) => asset as Texture ?? (asset as Sprite)?.Texture;
}
