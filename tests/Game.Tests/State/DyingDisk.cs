using Brambello.Game.State.Saves;

namespace Brambello.Game.Tests.State;

internal sealed class Killed : Exception;

/// <summary>Ends the game after so many steps of writing and removing files.</summary>
internal sealed class DyingDisk(int steps) : SaveDisk
{
    private const int Pieces = 5;

    private int left = steps;

    protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        for (int piece = 0; piece <= Pieces; piece++)
        {
            if (left == 0)
                File.WriteAllBytes(path + ".new", bytes[..(bytes.Length * piece / Pieces)]);
            Step();
        }

        base.Replace(path, bytes, survivesPowerCut, keptAs);
        Step();
    }

    public override void Delete(string path)
    {
        Step();
        base.Delete(path);
        Step();
    }

    private void Step()
    {
        if (left-- == 0)
            throw new Killed();
    }
}
