using System.Text.Json.Nodes;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Packing;

/// <summary>The list of the packed files in a folder, in the form that the game and the content server read.</summary>
public static class Manifest
{
    public const string FileName = "version.txt";

    public static void Write(string folder, string version)
    {
        Directory.CreateDirectory(folder);
        var files = new DirectoryInfo(folder).GetFiles().Where(file => file.Name != FileName).OrderBy(file => file.Name, StringComparer.Ordinal).ToList();
        var manifest = new JsonObject
        {
            ["mBundleVersion"] = version,
            ["mBundleCount"] = files.Count,
            ["mBundleVolume"] = files.Sum(file => file.Length),
            ["mDownloadUrl"] = "",
            ["mBuildHash"] = new JsonArray([.. files.Select(Entry)]),
        };
        File.WriteAllText(Path.Combine(folder, FileName), manifest.ToJsonString());
    }

    private static JsonObject Entry(FileInfo file)
    {
        using var content = file.OpenRead();
        return new JsonObject
        {
            ["name"] = file.Name,
            ["hashCode"] = ContentHash.Of(content),
            ["version"] = 1, // Only clips are told apart by it, and a changed clip gets a new name.
            ["size"] = file.Length,
            ["cache"] = 0,
            ["loaded"] = false,
        };
    }
}
