using Brambello.Engine.Sound;

namespace Brambello.Engine.Tests.Sound;

public class SourceTests
{
    private readonly Mixer mixer = new() { Time = 100 };
    private readonly Source source;

    public SourceTests() => source = new Source(mixer) { Clip = OneSecond("one") };

    private static Clip OneSecond(string name) => new(name, 100, 1, new short[100]);

    [Fact]
    public void Plays_to_the_end_of_the_clip()
    {
        source.Play();
        mixer.Time = 100.75;
        Assert.True(source.Playing);
        Assert.Equal(0.75, source.Position, 6);
        mixer.Time = 101;
        Assert.False(source.Playing);
        Assert.Equal(0, source.Position);
        source.Loop = true;
        Assert.False(source.Playing);
    }

    [Fact]
    public void Keeps_its_place_while_paused()
    {
        source.Resume();
        Assert.False(source.Playing);

        source.Play();
        mixer.Time = 100.25;
        source.Pause();
        mixer.Time = 200;
        Assert.False(source.Playing);
        Assert.Equal(0.25, source.Position, 6);

        source.Resume();
        mixer.Time = 200.5;
        Assert.True(source.Playing);
        Assert.Equal(0.75, source.Position, 6);

        source.Stop();
        source.Resume();
        Assert.False(source.Playing);
        Assert.Equal(0, source.Position);
    }

    [Fact]
    public void A_loop_begins_again_until_it_is_no_loop_any_more()
    {
        source.Loop = true;
        source.Play();
        mixer.Time = 107.25;
        Assert.Equal(0.25, source.Position, 6);
        source.Loop = false;
        mixer.Time = 107.9;
        Assert.True(source.Playing);
        mixer.Time = 108.1;
        Assert.False(source.Playing);
    }

    [Fact]
    public void A_higher_pitch_ends_sooner()
    {
        source.Play();
        mixer.Time = 100.5;
        source.Pitch = 2;
        mixer.Time = 100.7;
        Assert.Equal(0.9, source.Position, 6);
        mixer.Time = 100.8;
        Assert.False(source.Playing);
    }

    [Fact]
    public void Another_clip_stops_the_one_that_plays()
    {
        source.Play();
        source.Clip = OneSecond("two");
        Assert.False(source.Playing);
        source.Clip = null;
        source.Play();
        Assert.False(source.Playing);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(-1f)]
    public void A_volume_that_is_none_is_silence(float volume)
    {
        source.Volume = volume;
        Assert.Equal(0, source.Volume);
    }
}
