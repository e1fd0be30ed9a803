using Brambello.Engine.Sound;

namespace Brambello.Engine.Tests.Sound;

public class AdpcmTests
{
    private static short[] Wave(int frames, int channels) =>
        [.. Enumerable.Range(0, frames * channels)
            .Select(i => (short)(9000 * Math.Sin(i / channels * 0.05 * (1 + i % channels)) + 3000 * Math.Sin(i / channels * 0.31)))];

    [Theory]
    [InlineData(1, 1)]
    [InlineData(5000, 1)]
    [InlineData(5001, 2)]
    public void A_packed_clip_sounds_the_same(int frames, int channels)
    {
        short[] wave = Wave(frames, channels);
        byte[] packed = Adpcm.Pack(22050, channels, wave);
        var clip = Clip.Read("wave", packed);
        Assert.Equal((22050, channels, frames), (clip.Rate, clip.Channels, clip.Frames));
        Assert.InRange(packed.Length, 0, wave.Length * 0.54 + 40);
        short[] heard = clip.Samples.ToArray();
        double noise = wave.Zip(heard, (a, b) => Math.Pow(a - b, 2)).Sum(), sound = wave.Sum(a => Math.Pow(a, 2));
        Assert.InRange(noise, 0, sound * 0.0004);
    }

    [Fact]
    public void Damaged_bytes_are_refused()
    {
        byte[] packed = Adpcm.Pack(22050, 1, Wave(500, 1));
        byte[] other = [.. packed], slow = [.. packed], endless = [.. packed];
        other[0]++;
        slow.AsSpan(4, 4).Clear();
        endless.AsSpan(12, 4).Fill(0x7f);
        foreach (byte[] bytes in new[] { [], packed[..^1], other, slow, endless })
            Assert.Throws<InvalidDataException>(() => Clip.Read("wave", bytes));
    }
}
