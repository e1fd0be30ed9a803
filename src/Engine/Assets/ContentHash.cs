using System.Security.Cryptography;

namespace Brambello.Engine.Assets;

/// <summary>The 128 bits that tell one state of a packed file from another, as manifests write them.</summary>
public static class ContentHash
{
    private const int Length = 16;

    public static string Of(Stream content) => Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(0, Length));
}
