using System.Runtime.InteropServices;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>Writes a sound text as a WAV file, for judging it by ear.</summary>
public static class WaveFile
{
    private const int HeaderBytes = 44;

    public static int Save(string text, string file)
    {
        var problems = new Problems();
        var score = SoundText.Read(text, problems);
        foreach (var problem in problems.Sorted())
            Console.Error.WriteLine(problem);
        if (score is null)
            return 1;

        var samples = MemoryMarshal.AsBytes<short>(Synth.Render(score));
        short channels = score.Stereo ? (short)2 : (short)1, frameBytes = (short)(channels * sizeof(short));
        using var output = new BinaryWriter(File.Create(file));
        output.Write("RIFF"u8);
        output.Write(HeaderBytes - 8 + samples.Length);
        output.Write("WAVEfmt "u8);
        output.Write(16);
        output.Write((short)1); // plain samples
        output.Write(channels);
        output.Write(score.Rate);
        output.Write(score.Rate * frameBytes);
        output.Write(frameBytes);
        output.Write((short)(8 * sizeof(short)));
        output.Write("data"u8);
        output.Write(samples.Length);
        output.Write(samples);
        return 0;
    }
}
