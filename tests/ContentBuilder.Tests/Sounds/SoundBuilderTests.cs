using Brambello.ContentBuilder.Sounds;
using Brambello.Engine.Sound;

namespace Brambello.ContentBuilder.Tests.Sounds;

public sealed class SoundBuilderTests : IDisposable
{
    private const string Tune = """
        stereo
        rate 8000
        loop
        room 0.3
        tempo 240
        chords C Am
        part bell octave 5 pan 0.5
        | 1 . 2 * | C5+E5 - - . |
        part pad
        | * |
        part shaker volume 0.2
        | x x! |
        """;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Problems problems = new();

    public void Dispose() => Directory.Delete(folder, true);

    private byte[]? Build(string text)
    {
        string file = Path.Combine(folder, "tune.txt");
        File.WriteAllText(file, text);
        return SoundBuilder.Build(file, problems);
    }

    private Clip Hear(string text)
    {
        byte[]? sound = Build(text);
        Assert.Empty(problems.Sorted());
        return Clip.Read("tune", sound!);
    }

    private static double Loudest(Clip clip) => clip.Samples.ToArray().Max(sample => Math.Abs(sample / 32768.0));

    [Fact]
    public void The_same_text_gives_the_same_bytes() => Assert.Equal(Build(Tune)!, Build(Tune)!);

    [Fact]
    public void A_wave_file_holds_what_the_game_plays()
    {
        var clip = Hear(Tune);
        string file = Path.Combine(folder, "tune.wav");
        Assert.Equal(0, WaveFile.Save(Path.Combine(folder, "tune.txt"), file));
        byte[] wave = File.ReadAllBytes(file);
        Assert.Equal(wave.Length - 8, BitConverter.ToInt32(wave, 4));
        Assert.Equal((2, 8000), (BitConverter.ToInt16(wave, 22), BitConverter.ToInt32(wave, 24)));
        Assert.Equal(clip.Samples.Length * sizeof(short), BitConverter.ToInt32(wave, 40));
    }

    [Fact]
    public void A_loop_has_the_length_of_its_bars_and_no_seam()
    {
        var clip = Hear(Tune.Replace("| x x! |", "| . |"));
        Assert.Equal(2 * 4 * 60 / 240.0, clip.Length, 6);
        short[] left = [.. clip.Samples.ToArray().Where((_, i) => i % 2 == 0)];
        int Bend(int i) => Math.Abs(left[i] - 2 * left[(i + 1) % left.Length] + left[(i + 2) % left.Length]);
        int usual = Enumerable.Range(0, left.Length - 2).Max(Bend);
        Assert.InRange(Math.Max(Bend(left.Length - 2), Bend(left.Length - 1)), 0, usual);
        Assert.NotEqual(0, left[^1]);
    }

    [Fact]
    public void An_effect_begins_and_ends_in_silence()
    {
        var clip = Hear("room 0.3\n0.1 marimba C5>C6 length 0.2\n0 kick volume 0.5 # soft");
        Assert.Equal(1, clip.Channels);
        Assert.InRange(clip.Length, 0.3, 3);
        Assert.InRange(Loudest(clip), 0.1, 0.95);
        Assert.InRange(Math.Abs(clip.Samples[0]), 0, 10);
        Assert.InRange(Math.Abs(clip.Samples[^1]), 0, 10);
    }

    [Fact]
    public void Volume_and_not_the_number_of_tones_makes_a_sound_loud()
    {
        double one = Strength(Hear("0 flute C5 length 0.5")), many = Strength(Hear("0 flute C5+E5+G5 length 0.5")),
            half = Strength(Hear("volume 0.5\n0 flute C5 length 0.5"));
        Assert.InRange(many / one, 0.8, 1.25);
        Assert.Equal(0.5, half / one, 0.01);

        static double Strength(Clip clip) => Math.Sqrt(clip.Samples.ToArray().Average(sample => (double)sample * sample));
    }

    [Theory]
    [InlineData("form A B A", 3)]
    [InlineData("", 2)]
    public void Sections_follow_each_other_in_the_form(string form, int bars)
    {
        var clip = Hear($"""
            rate 8000
            loop
            tempo 240
            {form}
            section A
            chords Am
            part tone octave 4 volume 0.5
            | 1 |
            section B like A
            chords C
            """);

        Assert.Equal(bars, clip.Length, 6);
        int[] heard = [.. Enumerable.Range(0, bars).Select(bar => Swings(clip.Samples.Slice(bar * 8000 + 800, 6400)))];
        Assert.Equal([.. new[] { 352, 209, 352 }.Take(bars)], heard.Select(swings => swings), (a, b) => Math.Abs(a - b) <= 1);
    }

    private static int Swings(ReadOnlySpan<short> samples)
    {
        int swings = 0;
        for (int i = 1; i < samples.Length; i++)
            if (samples[i - 1] < 0 && samples[i] >= 0)
                swings++;
        return swings;
    }

    [Theory]
    [InlineData("0 tone A4 length 2", 0, 440)]
    [InlineData("0 tone Bb3 length 2", 0, 233.08)]
    [InlineData("0.5 tone 300 length 2", 0.5, 300)]
    [InlineData("tempo 120\npart tone\n| . . . . |\n| C#5 - - - | - - - - | - |", 2, 554.37)]
    [InlineData("tempo 120\nchords C Am\npart tone octave 4\n| . | 1 | . | . |", 2, 440)]
    [InlineData("tempo 120\nchords Am\npart tone octave 4\n| 2 |", 0, 523.25)]
    [InlineData("tempo 120\nchords Am\npart tone octave 3\n| 4 |", 0, 440)]
    [InlineData("tempo 60\nbeats 2\nswing 0.6\npart tone\n| . 500 - - |", 0.6, 500)]
    public void A_note_sounds_when_and_how_high_it_is_written(string text, double start, double hz)
    {
        var clip = Hear("rate 16000\n" + text);
        int first = clip.Samples.IndexOfAnyExceptInRange((short)-200, (short)200);
        Assert.Equal(start, first / 16000.0, 0.005);
        var second = clip.Samples.Slice(first + 800, 16000 - 800);
        Assert.Equal(hz, Swings(second) / (second.Length / 16000.0), 2.0);
    }

    [Theory]
    [InlineData("room 0.2\nrom 0.2\n0 bell C5", 2, "rom")]
    [InlineData("0 bell C5\n\n0 trumpet C5", 3, "trumpet")]
    [InlineData("0 bell H5", 1, "H5")]
    [InlineData("0 bell C5 loud 2", 1, "loud")]
    [InlineData("0 bell C5 volume", 1, "volume")]
    [InlineData("volume much\n0 bell C5", 1, "much")]
    [InlineData("room 0.1 0.2\n0 bell C5", 1, "room")]
    [InlineData("tempo 100\nchords C Hm\npart bell\n| 1 |", 2, "Hm")]
    [InlineData("tempo 100\npart bell\n| C5 |\n| 1 |", 4, "chords")]
    [InlineData("tempo 100\npart bell\n| C5 Q5 |", 3, "Q5")]
    [InlineData("part bell\n| C5 |", 1, "tempo")]
    [InlineData("tempo 100\npart bell\n| % |", 3, "repeat")]
    [InlineData("tempo 100\n| C5 |", 2, "part")]
    [InlineData("tempo 100\nchords C F G\npart bell\n| C5 | D5 |", 3, "2 bars")]
    [InlineData("tempo 100\nchords C F\npart bell\n| C5 | D5 | E5 |", 2, "2 chords")]
    [InlineData("tempo 100\nform A Z\nsection A\npart bell\n| C5 |", 2, "Z")]
    [InlineData("tempo 100\nsection B like A\npart bell\n| C5 |", 2, "A")]
    [InlineData("0 bell C5 pan 2", 1, "-1 to 1")]
    [InlineData("loop\n0 bell C5", 2, "loop")]
    [InlineData("# nothing", 1, "no notes")]
    public void A_mistake_names_its_line(string text, int line, string about)
    {
        Assert.Null(Build(text));
        var problem = Assert.Single(problems.Sorted());
        Assert.Equal(line, problem.Line);
        Assert.Contains(about, problem.Message);
    }
}
