namespace Brambello.ContentBuilder.Tests;

/// <summary>The content that the game is built of.</summary>
internal static class RealContent
{
    public static string Folder { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content"));
}
