using System.Reflection;

namespace Brambello.ContentBuilder.Packing;

/// <summary>
/// The hash of the code that a builder runs: that of its own folder, of this one and of the packed formats.
/// Any other code that it uses must be listed in the project file, which puts the hashes into the assembly.
/// </summary>
internal static class CodeStamp
{
    private const string Mark = "Code/";

    private static readonly (string Folder, string Hash)[] Hashes =
    [
        .. typeof(CodeStamp).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .Where(entry => entry.Key.StartsWith(Mark, StringComparison.Ordinal))
            .Select(entry => (entry.Key[Mark.Length..].Split('/', '\\')[0], entry.Value!)),
    ];

    public static string Of(Build build)
    {
        string folder = build.Method.DeclaringType!.Namespace!.Split('.').ElementAtOrDefault(2) ?? "";
        return string.Concat(Hashes.Where(entry => entry.Folder is ".." or nameof(Packing) || entry.Folder == folder).Select(entry => entry.Hash));
    }
}
