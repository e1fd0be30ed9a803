using System.Security.Cryptography;

namespace Brambello.Engine.Assets;

/// <summary>The 128-bit hash of a packed file's content, as manifests write it.</summary>
public static class ContentHash
{
    private const int Length = 16;

    public static string Of(Stream content) => Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(0, Length));

    public static string Of(ReadOnlySpan<byte> content) => Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(0, Length));

    /// <summary>Whether a text can be a hash at all.</summary>
    public static bool IsHash(string text) => text.Length == Length * 2 && text.All(char.IsAsciiHexDigit);
}
