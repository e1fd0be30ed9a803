namespace Brambello.Engine.Assets;

/// <summary>
/// One file in an archive. <c>Path</c> is whole and in lower case, with its extension;
/// <c>Name</c> is the file name without extension, in its original letter case.
/// </summary>
public sealed record ArchiveEntry(string Path, AssetKind Kind, string Name, int Length)
{
    internal long Offset { get; init; }
    internal int PackedLength { get; init; }
    internal bool IsPacked => PackedLength < Length;
}
