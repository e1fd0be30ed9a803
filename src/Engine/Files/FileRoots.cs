namespace Brambello.Engine.Files;

/// <summary>The folders that the run lives in, written with "/" and without one at the end.</summary>
public sealed class FileRoots
{
    /// <summary>The folder of <see cref="Persistent"/> in which each device id has a folder of saves.</summary>
    public const string Saves = "local";

    private static readonly string Installed = Clean(AppContext.BaseDirectory);

    /// <summary>The folder of the program. The developer's tools keep their files in it and beside it.</summary>
    public string AppData { get; init => field = Clean(value); } = Installed;

    /// <summary>The archive that is open before any other.</summary>
    public string BuiltIn { get; init => field = Clean(value); } = Installed + "/content/resources";

    /// <summary>Archives and clips that came with the game, in "assetbundles" and "videoclips".</summary>
    public string PackageAssets { get; init => field = Clean(value); } = Installed + "/content";

    /// <summary>Where the game writes: settings, saves and downloads.</summary>
    public string Persistent { get; init => field = Clean(value); } =
        Clean(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify)) + "/Brambello";

    /// <summary>Whether a name from outside is one plain file name, so that it can't lead out of its folder.</summary>
    public static bool IsPlainName(string? name) =>
        !string.IsNullOrWhiteSpace(name) && name is not ("." or "..") && name.AsSpan().IndexOfAny("/\\:\0") < 0;

    private static string Clean(string folder) => Path.GetFullPath(folder).Replace('\\', '/').TrimEnd('/');
}
