using System.IO.Compression;

namespace Brambello.Engine.Assets;

/// <summary>Collects files and writes them as one archive. The same files make the same bytes, in whatever order they were added.</summary>
public sealed class ArchiveWriter
{
    private readonly SortedDictionary<string, (ArchiveEntry Entry, byte[] Packed)> files = new(StringComparer.Ordinal);

    /// <summary>Adds a file; false when there is one of that path already.</summary>
    public bool Add(string path, AssetKind kind, ReadOnlySpan<byte> bytes)
    {
        byte[] packed = Pack(bytes);
        return Add(path, new ArchiveEntry("", kind, Path.GetFileNameWithoutExtension(path), bytes.Length), packed);
    }

    /// <summary>Takes over a file of another archive as it is packed there.</summary>
    public bool Add(string path, Archive archive, ArchiveEntry entry) => Add(path, entry, archive.ReadPacked(entry));

    /// <summary>Writes beside the old file and puts the new one in its place, so that a half-written archive is never seen.</summary>
    public void Save(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";
        using (var stream = File.Create(fresh))
            Write(stream);
        File.Move(fresh, path, overwrite: true);
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Archive.Mark);
        writer.Write(Archive.HeaderLength + files.Values.Sum(file => (long)file.Packed.Length));
        foreach (var (_, packed) in files.Values)
            writer.Write(packed);

        writer.Write(files.Count);
        long offset = Archive.HeaderLength;
        foreach (var (path, (entry, packed)) in files)
        {
            writer.Write(path);
            writer.Write((byte)entry.Kind);
            writer.Write(entry.Name);
            writer.Write(entry.Length);
            writer.Write(offset);
            writer.Write(packed.Length);
            offset += packed.Length;
        }
    }

    private bool Add(string path, ArchiveEntry entry, byte[] packed) =>
        files.TryAdd(path.Replace('\\', '/').ToLowerInvariant(), (entry, packed));

    /// <summary>Deflated bytes, or the bytes themselves when that saves less than a sixteenth.</summary>
    private static byte[] Pack(ReadOnlySpan<byte> bytes)
    {
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            deflate.Write(bytes);
        return packed.Length < bytes.Length - bytes.Length / 16 ? packed.ToArray() : bytes.ToArray();
    }
}
