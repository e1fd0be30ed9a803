namespace Brambello.ContentBuilder.Packing;

/// <summary>
/// A file of the content. <c>Path</c> is its path below the folder of its kind, without extension.
/// What lies in a folder "system" there is built into the game; everything else goes into archives, which a server can replace.
/// </summary>
public sealed record SourceFile(string File, string Path, bool BuiltIn)
{
    private const string SystemFolder = "system/";

    public static IEnumerable<SourceFile> Find(string folder, string extension)
    {
        if (!Directory.Exists(folder))
            return [];

        return Directory.EnumerateFiles(folder, "*" + extension, SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .Select(file =>
            {
                string path = System.IO.Path.GetRelativePath(folder, file).Replace('\\', '/')[..^extension.Length];
                return path.StartsWith(SystemFolder, StringComparison.Ordinal)
                    ? new SourceFile(file, path[SystemFolder.Length..], BuiltIn: true)
                    : new SourceFile(file, path, BuiltIn: false);
            });
    }
}
