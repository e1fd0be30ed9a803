using System.Buffers;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Saves;

/// <summary>The disk under the save files. A test puts one into the run that breaks off half-way.</summary>
public class SaveDisk
{
    private readonly ArrayBufferWriter<byte> buffer = new(64 * 1024);

    public static SaveDisk Instance => Run.Of<SaveDisk>();

    /// <summary>Replaces a file. The bytes are good until the next write.</summary>
    public ReadOnlyMemory<byte> Write<T>(string path, T file, bool survivesPowerCut, string? keptAs) where T : IPacked
    {
        buffer.ResetWrittenCount();
        Packer.Write(file, buffer, namesClasses: true);
        Checksum.Append(buffer);
        Replace(path, buffer.WrittenSpan, survivesPowerCut, keptAs);
        return buffer.WrittenMemory;
    }

    /// <summary>Whatever happens meanwhile, the old file or the new one is there.</summary>
    protected virtual void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs) =>
        AtomicFile.WriteBytes(path, bytes, survivesPowerCut, keptAs);

    /// <summary>Null when there is no such file.</summary>
    public virtual byte[]? Read(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    /// <summary>Gives a damaged file a name under which nothing is ever written over it.</summary>
    public static void SetAside(string path)
    {
        int number = 1;
        while (File.Exists($"{path}.damaged{number}"))
            number++;
        File.Move(path, $"{path}.damaged{number}");
    }

    public virtual void Delete(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }
}
