namespace Brambello.ContentBuilder.Tests;

/// <summary>The content that the game is built of.</summary>
internal static class RealContent
{
    public static string Folder { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content"));

    /// <summary>The content as it is packed for the game.</summary>
    public static string Packed { get; } = Path.GetFullPath(Path.Combine(Folder, "../artifacts/content"));
}
