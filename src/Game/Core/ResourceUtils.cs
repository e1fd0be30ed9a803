using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core;

/// <summary>Where the game's files lie, and the names under which the resource loader finds its data.</summary>
public static class ResourceUtils
{
    public const string
        DATA_DIR = "Datas",
        RESOURCES_DIR = "Resources",
        LEVEL_DIR = "levels",
        TABLE_DIR = "tables",
        SUBTITLE_DIR = "subtitles",
        IMAGE_DIR = "images",
        SOUND_DIR = "sounds",
        FONT_DIR = "fonts",
        COMMON_DIR = "commons",
        BOARD_DIR = "boards",
        TILE_DIR = "tiles",
        TILE_TEMPLATES = "tiles/templates",
        VIDEO_DIR = "video",
        BUILT_ASSETS_DIR = "assetbundles",
        BUILT_VIDEO_DIR = "videoclips",
        UI_TEMPLATES_DIR = "ui/templates",
        EFFECT_TEMPLATES_DIR = "effects/templates",
        ALRAM_BOSS_DIR = "ui/templates/characters/boss_warning";

    private static FileRoots Roots => Run.Of<FileRoots>();

    public static string ToRootPath(string? path) => Below(Roots.AppData, path);

    /// <summary>Returns the path of a file in the folder that the game writes to.</summary>
    public static string ToCacheAssetsPath(string? path) => Below(Roots.Persistent, path);

    /// <summary>Returns the path of an archive or clip that came with the game.</summary>
    public static string ToStreamingAssetsPath(string? path) => Below(Roots.PackageAssets, path);

    public static string GetDataPath() => ToRootPath(DATA_DIR);

    public static string ToDataPath(string? path) => Below(GetDataPath(), path);

    public static string GetResPath() => ToRootPath(RESOURCES_DIR);

    public static string ToResPath(string? path) => Below(GetResPath(), path);

    public static string GetTableDataPath(string fileName) => $"{TABLE_DIR}/{fileName}";

    public static string GetLevelDataPath(string fileName) => $"{LEVEL_DIR}/{fileName}";

    public static string GetSubtitlesDataPath(string fileName) => $"{SUBTITLE_DIR}/{fileName}";

    private static string Below(string root, string? path) => path.IsNullOrEmpty() ? root : $"{root}/{path}";
}
