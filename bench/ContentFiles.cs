using Brambello.Engine.Assets;

namespace Brambello.Bench;

/// <summary>The packed tables.</summary>
internal static class ContentFiles
{
    private static readonly Archive tables = Archive.Open(FindFolder() + "/assetbundles/tables");

    public static byte[]? Read(string path) => tables.Find("assets/datas/" + path) is { } entry ? tables.Read(entry) : null;

    public static string FindFolder()
    {
        string folder = AppContext.BaseDirectory;
        while (!Directory.Exists(folder + "/artifacts/content"))
            folder = Path.GetDirectoryName(folder)!;
        return folder + "/artifacts/content";
    }
}
