namespace Brambello.Bench;

/// <summary>The repository's <c>content</c> folder.</summary>
internal static class ContentFiles
{
    public static byte[]? Read(string path)
    {
        string folder = AppContext.BaseDirectory;
        while (!Directory.Exists(folder + "/content/tables")) folder = Path.GetDirectoryName(folder)!;
        return File.Exists($"{folder}/content/{path}") ? File.ReadAllBytes($"{folder}/content/{path}") : null;
    }
}
