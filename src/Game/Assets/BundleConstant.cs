namespace Brambello.Game.Assets;

public enum BundleType
{
    NONE, SCENE, SOUND, UITEMPLATE, BOARD, EFFECT, IMAGE, TILE, TABLE, SUBTITLES, LEVEL, COMMON, FONT, CHARACTER, THEME, UIATLAS_UPDATE, MAX,
}

/// <summary>A folder of the content, and the archive that it is packed into.</summary>
public readonly record struct AssetInfo(string Path, string BundleName);

/// <summary>Tells which archive has which kind of content. The game doesn't use it yet.</summary>
public static class BundleConstant
{
    public static readonly IReadOnlyDictionary<BundleType, AssetInfo> mBundleInfo = new Dictionary<BundleType, AssetInfo>
    {
        [BundleType.SOUND] = new("Assets/Datas/sounds", "sounds"),
        [BundleType.UITEMPLATE] = new("Assets/Datas/ui/templates", "uitemplates"),
        [BundleType.BOARD] = new("Assets/Datas/boards", "boards"),
        [BundleType.EFFECT] = new("Assets/Datas/effects/templates", "effects"),
        [BundleType.IMAGE] = new("Assets/Datas/images", "images"),
        [BundleType.TILE] = new("Assets/Datas/tiles", "tiles"),
        [BundleType.TABLE] = new("Assets/Datas/tables", "tables"),
        [BundleType.LEVEL] = new("Assets/Datas/levels", "levels"),
        [BundleType.FONT] = new("Assets/Datas/fonts", "fonts"),
        [BundleType.COMMON] = new("Assets/Datas/commons", "commons"),
    };

    /// <summary>Returns an empty text for a kind that the table lacks.</summary>
    public static string GetBundleName(IReadOnlyDictionary<BundleType, AssetInfo> table, BundleType kind) => table.GetValueOrDefault(kind).BundleName ?? "";

    /// <summary>Returns an empty text for a kind without an archive.</summary>
    public static string GetBundlePath(IReadOnlyDictionary<BundleType, AssetInfo> table, BundleType kind) =>
        GetBundleName(table, kind) == "" ? "" : table[kind].Path;
}
