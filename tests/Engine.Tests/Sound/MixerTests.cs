using Brambello.Engine.Sound;

namespace Brambello.Engine.Tests.Sound;

public class MixerTests
{
    private readonly Mixer mixer = new();

    /// <summary>Whole periods of a sine, so that it loops without a seam.</summary>
    private static Clip Tone(double seconds = 1, int rate = Mixer.Rate, double volume = 0.5) =>
        new("tone", rate, 1,
            [.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => (short)(volume * short.MaxValue * Math.Sin(Math.Tau * 100 * i / rate)))]);

    private Source Play(Clip clip, bool loop = false, float volume = 1)
    {
        var source = new Source(mixer) { Clip = clip, Loop = loop, Volume = volume };
        source.Play();
        return source;
    }

    /// <summary>The left side, filled in the pieces in which a device asks for it.</summary>
    private float[] Hear(double seconds)
    {
        var heard = new List<float>();
        float[] piece = new float[2 * 441];
        for (int i = 0; i < Math.Round(seconds * 100); i++)
        {
            mixer.Fill(piece);
            heard.AddRange(piece.Where((_, at) => at % 2 == 0));
        }

        return [.. heard];
    }

    private static float LargestStep(float[] wave) => wave.Skip(1).Zip(wave, (next, last) => Math.Abs(next - last)).Max();

    private static double Strength(IEnumerable<float> wave) => Math.Sqrt(wave.Average(sample => sample * (double)sample));

    [Theory]
    [InlineData(Mixer.Rate)]
    [InlineData(22050)]
    public void A_loop_has_no_seam(int rate)
    {
        Play(Tone(0.1, rate), loop: true);
        float[] heard = Hear(0.5);
        for (int i = 1000; i < heard.Length; i++)
            Assert.Equal(0.5 * Math.Sin(Math.Tau * 100 * i / Mixer.Rate), heard[i], 0.002);
    }

    [Fact]
    public void Beginnings_ends_and_changes_do_not_click()
    {
        float smooth = 0.5f * (float)(Math.Tau * 100 / Mixer.Rate), ramp = 0.5f / (0.004f * Mixer.Rate);
        var source = Play(Tone(), loop: true);
        var heard = new List<float>(Hear(0.11));
        foreach (var change in new Action[] { source.Pause, source.Resume, () => source.Volume = 0.2f, source.Play, () => source.Volume = 1, source.Stop })
        {
            mixer.Time += 0.1025;
            change();
            heard.AddRange(Hear(0.11));
        }

        Assert.InRange(LargestStep([.. heard]), 0.001f, (smooth + ramp) * 1.05f);
        Assert.All(heard.TakeLast(1000), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Music_that_was_stopped_dies_away_under_what_follows()
    {
        var music = Play(Tone(0.1), loop: true, volume: 0.8f);
        music.Volume = 0.4f;
        music.FadeOut = 0.5f;
        Hear(0.05);
        music.Stop();
        Assert.False(music.Playing);
        float[] heard = Hear(0.6);
        Assert.Equal(0.1, heard[(int)(0.24 * Mixer.Rate)..(int)(0.26 * Mixer.Rate)].Max(), 0.01);
        Assert.InRange(LargestStep(heard), 0, 0.2f * (float)(Math.Tau * 100 / Mixer.Rate) * 1.05f);
        Assert.Equal(0, heard[(int)(0.51 * Mixer.Rate)..].Max());
    }

    [Fact]
    public void A_clip_that_is_cut_off_ends_softly()
    {
        var cut = new Clip("cut", 22050, 1, [.. Enumerable.Repeat((short)16384, 2205)]);
        Play(cut).Pitch = 1.5f;
        float[] heard = Hear(0.1);
        Assert.InRange(LargestStep(heard), 0.001f, 0.5f / (0.004f * Mixer.Rate) * 1.05f);
        Assert.Equal(0.1 / 1.5, (heard.Length - heard.Reverse().TakeWhile(sample => sample == 0).Count()) / (double)Mixer.Rate, 0.001);
    }

    [Fact]
    public void A_paused_sound_goes_on_where_it_was()
    {
        var rising = new Clip("rising", Mixer.Rate, 1, [.. Enumerable.Range(0, Mixer.Rate / 2).Select(i => (short)i)]);
        var source = Play(rising);
        mixer.Time = 0.25;
        source.Pause();
        Hear(0.1);
        mixer.Time = 3;
        source.Resume();
        Assert.Equal((0.25 * Mixer.Rate + 440) / 32768, Hear(0.01)[^1], 0.001);
    }

    [Fact]
    public void Many_loud_sounds_stay_within_bounds_and_quiet_ones_as_they_are()
    {
        Play(Tone(), volume: 0.5f);
        Play(Tone(), volume: 0.5f);
        Assert.Equal(0.5f, Hear(0.1).Max(), 0.001f);
        for (int i = 0; i < 20; i++)
            Play(Tone());
        Assert.InRange(Hear(0.1).Max(), 0.9f, 1);
    }

    [Fact]
    public void When_all_voices_are_taken_the_sound_that_ends_first_gives_way()
    {
        Source music = Play(Tone(), loop: true, volume: 0.3f), oldest = Play(Tone(0.5), volume: 0);
        for (int i = 0; i < 100; i++)
            Play(Tone(), volume: 0);
        var newest = Play(Tone(), volume: 0.3f);
        oldest.Volume = 1;
        oldest.Stop();
        Assert.Equal(0.6f * 0.5f, Hear(0.1).Max(), 0.001f);
        music.Stop();
        newest.Stop();
        Assert.Equal(0, Strength(Hear(0.1).Skip(1000)));
    }

    [Fact]
    public void Filling_allocates_nothing()
    {
        Play(Tone(), loop: true);
        float[] piece = new float[1024];
        mixer.Fill(piece);
        Assert.Equal(0, Allocation.Of(() =>
        {
            for (int i = 0; i < 100; i++)
                mixer.Fill(piece);
        }));
    }
}
