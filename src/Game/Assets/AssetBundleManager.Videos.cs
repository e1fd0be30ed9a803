namespace Brambello.Game.Assets;

public sealed partial class AssetBundleManager
{
    /// <summary>Where a clip can be played from, empty when it isn't there.</summary>
    public string GetVideoURLFromCache(string fileName) => "";
}
