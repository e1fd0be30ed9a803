using Brambello.Game.State.Saves;

namespace Brambello.Game.Tests.Economy;

/// <summary>Writes over a save where it lies. A whole life saves thousands of times, and replacing files would take a good part of its time.</summary>
public sealed class InPlaceDisk : SaveDisk
{
    protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.OpenHandle(path, FileMode.OpenOrCreate, FileAccess.Write);
        RandomAccess.Write(file, bytes, fileOffset: 0);
        RandomAccess.SetLength(file, bytes.Length);
    }
}
