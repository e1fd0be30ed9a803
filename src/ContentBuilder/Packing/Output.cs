using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Packing;

/// <summary>Takes what a job makes, and decides which file of the packed content it goes into.</summary>
public sealed class Output
{
    public const string ArchiveFolder = "assetbundles";
    public const string ClipFolder = "videoclips";
    public const string BuiltInFile = "resources";
    public const string ServerFile = "server";

    private const string Separator = "//";

    private readonly ArchiveWriter files = new();

    /// <param name="path">Below the root that the game loads from, with extension: "tables/stage.csv".</param>
    /// <param name="builtIn">Built-in resources are loaded without their extension.</param>
    public void Add(string path, bool builtIn, AssetKind kind, ReadOnlySpan<byte> bytes)
    {
        string place = builtIn
            ? BuiltInFile + Separator + Path.ChangeExtension(path, null)
            : ArchiveOf(path) + Separator + "assets/datas/" + path;
        if (!files.Add(place, kind, bytes))
            throw new InvalidOperationException($"{path} is made twice");
    }

    /// <summary>A film in a file of its own, which the game finds by this name.</summary>
    public void AddClip(string name, ReadOnlySpan<byte> bytes) => files.Add(ClipFolder + "/" + name + Separator + name, AssetKind.Video, bytes);

    /// <summary>A file that only the server opens: no game is sent it.</summary>
    public void AddForServer(string path, ReadOnlySpan<byte> bytes) => files.Add(ServerFile + Separator + path, AssetKind.Text, bytes);

    internal void Save(string path) => files.Save(path);

    /// <summary>The packed file that an entry of a saved output belongs to, and its path there.</summary>
    internal static (string File, string Path) Place(ArchiveEntry entry)
    {
        int at = entry.Path.IndexOf(Separator, StringComparison.Ordinal);
        return (entry.Path[..at], entry.Path[(at + Separator.Length)..]);
    }

    private static string ArchiveOf(string path) => ArchiveFolder + "/" + path[..path.IndexOf('/')] switch
    {
        "ui" => "uitemplates",
        var folder => folder,
    };
}
