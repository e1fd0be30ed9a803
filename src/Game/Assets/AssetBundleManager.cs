using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>The archives that the game's content comes in.</summary>
public sealed class AssetBundleManager : MonoSingleton<AssetBundleManager>
{
    public void Initialize() { }

    /// <summary>Opens one that came with the game.</summary>
    public void LoadFileAssetBundle(string bundleName) { }
}
