using System.IO.Compression;
using System.Text;
using Brambello.Engine.Hosting;
using Microsoft.Win32.SafeHandles;

namespace Brambello.Engine.Assets;

/// <summary>
/// An open archive: many small files in one, found by path in any letter case. Any number of threads may read it at once.
/// </summary>
/// <remarks>
/// The file begins with a magic number and the offset of the index; the contents follow, each deflated where that saves room, and the index ends it.
/// Textures read their pixels when they are uploaded, so dispose an archive only together with what was loaded from it.
/// </remarks>
public sealed class Archive : IDisposable
{
    internal const uint Mark = 0x31415242; // "BRA1"
    internal const int HeaderLength = 12;

    /// <summary>Deflate can't make more of a byte than this.</summary>
    private const long BestPacking = 1032;

    /// <summary>Bytes up to which an entry's length is taken on trust.</summary>
    private const int TrustedLength = 16 << 20;

    private readonly SafeFileHandle file;
    private readonly Dictionary<string, ArchiveEntry> byPath;

    private Archive(string name, SafeFileHandle file, ArchiveEntry[] entries)
    {
        Name = name;
        this.file = file;
        Entries = entries;
        byPath = entries.ToDictionary(entry => entry.Path, StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>The name of its file.</summary>
    public string Name { get; }

    /// <summary>All entries, sorted by path.</summary>
    public IReadOnlyList<ArchiveEntry> Entries { get; }

    /// <exception cref="IOException">The file can't be read.</exception>
    /// <exception cref="InvalidDataException">It is no archive, or it is damaged.</exception>
    public static Archive Open(string path)
    {
        var file = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
        try
        {
            return new Archive(Path.GetFileName(path), file, ReadIndex(file));
        }
        catch (Exception error)
        {
            file.Dispose();
            if (error is EndOfStreamException or ArgumentException or FormatException)
                throw new InvalidDataException($"{path} is not a whole archive", error);
            throw;
        }
    }

    /// <summary>Opens an archive on another thread.</summary>
    public static Background<Archive> OpenInBackground(string path) => new((_, _) => Task.FromResult(Open(path)));

    public ArchiveEntry? Find(string path) => byPath.GetValueOrDefault(path);

    public ArchiveEntry? Find(string path, AssetKind kind) =>
        byPath.TryGetValue(path, out var entry) && entry.Kind == kind ? entry : null;

    /// <summary>The bytes of an entry, null when there is none of that path and kind.</summary>
    public byte[]? LoadBytes(string path, AssetKind kind) => Find(path, kind) is { } entry ? Read(entry) : null;

    /// <summary>The text of an entry: UTF-8, unless it begins with the byte order mark of another encoding.</summary>
    public string? LoadText(string path, AssetKind kind)
    {
        if (Find(path, kind) is not { } entry)
            return null;
        using var reader = new StreamReader(OpenRead(entry), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    public byte[] Read(ArchiveEntry entry)
    {
        if (entry.Length > TrustedLength && Measure(entry) != entry.Length)
            throw new InvalidDataException($"{entry.Path} in {Name} is damaged.");

        byte[] bytes = GC.AllocateUninitializedArray<byte>(entry.Length);
        Read(entry, bytes);
        return bytes;
    }

    /// <summary>Fills <paramref name="target"/> with the first bytes of an entry.</summary>
    public void Read(ArchiveEntry entry, Span<byte> target)
    {
        using var stream = OpenRead(entry);
        stream.ReadExactly(target);
    }

    public Stream OpenRead(ArchiveEntry entry)
    {
        var packed = new FileSection(file, entry.Offset, entry.PackedLength);
        return entry.IsPacked ? new DeflateStream(packed, CompressionMode.Decompress) : packed;
    }

    public void Dispose() => file.Dispose();

    internal byte[] ReadPacked(ArchiveEntry entry)
    {
        byte[] bytes = GC.AllocateUninitializedArray<byte>(entry.PackedLength);
        new FileSection(file, entry.Offset, entry.PackedLength).ReadExactly(bytes);
        return bytes;
    }

    private long Measure(ArchiveEntry entry)
    {
        using var stream = OpenRead(entry);
        Span<byte> piece = stackalloc byte[16 * 1024];
        long length = 0;
        for (int read; (read = stream.Read(piece)) > 0;)
            length += read;
        return length;
    }

    private static ArchiveEntry[] ReadIndex(SafeFileHandle file)
    {
        long length = RandomAccess.GetLength(file);
        using var header = new BinaryReader(new FileSection(file, start: 0, length));
        if (header.ReadUInt32() != Mark)
            throw new FormatException("The mark is missing.");

        long start = header.ReadInt64();
        if (start < HeaderLength || start >= length)
            throw new FormatException("The index lies outside the file.");

        using var index = new BinaryReader(new BufferedStream(new FileSection(file, start, length - start)));
        var entries = new List<ArchiveEntry>();
        for (int left = index.ReadInt32(); left > 0; left--)
        {
            var entry = new ArchiveEntry(index.ReadString(), (AssetKind)index.ReadByte(), index.ReadString(), index.ReadInt32())
            {
                Offset = index.ReadInt64(),
                PackedLength = index.ReadInt32(),
            };
            if (entry.PackedLength < 0 || entry.PackedLength > entry.Length || entry.Offset < HeaderLength || entry.Offset > start - entry.PackedLength)
                throw new FormatException($"{entry.Path} lies outside the file.");
            if (entry.Length > entry.PackedLength * BestPacking)
                throw new FormatException($"{entry.Path} can't be that long.");
            entries.Add(entry);
        }

        return [.. entries];
    }
}
