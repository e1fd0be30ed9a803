using System.Buffers.Binary;

namespace Brambello.Engine.Sound;

/// <summary>
/// The packed form of a sound, a little over four bits a sample. Each block of 32 samples names the predictor that
/// guesses the next sample from the last two, and the size of the steps that correct the guess.
/// </summary>
public static class Adpcm
{
    private const uint Mark = 0x31534242;
    private const int Header = 16, BlockSamples = 32, BlockBytes = 1 + BlockSamples / 2, LargestShift = 12;

    /// <summary>Weights of the last sample and the one before, in 64ths: from noise to the smoothest of waves.</summary>
    private static readonly (int Last, int Before)[] Predictors = [(0, 0), (60, 0), (90, -40), (112, -54), (122, -60), (126, -62)];

    public static byte[] Pack(int rate, int channels, ReadOnlySpan<short> samples)
    {
        int frames = samples.Length / channels, blocks = Blocks(frames);
        if (frames == 0)
            throw new ArgumentException("A sound without samples.", nameof(samples));

        byte[] packed = new byte[Header + channels * (Past.Bytes + blocks * BlockBytes)];
        BinaryPrimitives.WriteUInt32LittleEndian(packed, Mark);
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(4), rate);
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(8), channels);
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(12), frames);
        var rest = packed.AsSpan(Header);
        Span<short> block = stackalloc short[BlockSamples];
        for (int channel = 0; channel < channels; channel++)
        {
            // As if the wave had come to its first two samples in a straight line.
            int first = samples[channel], slope = frames > 1 ? samples[channels + channel] - first : 0;
            var past = new Past(first - slope, first - 2 * slope);
            past.CopyTo(rest);
            rest = rest[Past.Bytes..];
            byte way = 0;
            for (int b = 0; b < blocks; b++)
            {
                for (int i = 0; i < BlockSamples; i++)
                    block[i] = b * BlockSamples + i < frames ? samples[(b * BlockSamples + i) * channels + channel] : (short)0;
                past = PackBlock(block, past, way, rest[..BlockBytes]);
                way = rest[0];
                rest = rest[BlockBytes..];
            }
        }

        return packed;
    }

    /// <summary>What a packed sound holds, without unpacking it.</summary>
    /// <exception cref="InvalidDataException">These bytes are no sound.</exception>
    public static (int Rate, int Channels, int Frames) Measure(ReadOnlySpan<byte> packed)
    {
        if (packed.Length < Header || BinaryPrimitives.ReadUInt32LittleEndian(packed) != Mark)
            throw new InvalidDataException("another format");

        int rate = BinaryPrimitives.ReadInt32LittleEndian(packed[4..]);
        int channels = BinaryPrimitives.ReadInt32LittleEndian(packed[8..]);
        int frames = BinaryPrimitives.ReadInt32LittleEndian(packed[12..]);
        if (channels is not (1 or 2) || frames < 1 || packed.Length - Header != channels * (Past.Bytes + (long)Blocks(frames) * BlockBytes))
            throw new InvalidDataException("wrong length");
        return (rate, channels, frames);
    }

    public static (int Rate, int Channels, short[] Samples) Unpack(ReadOnlySpan<byte> packed)
    {
        var (rate, channels, frames) = Measure(packed);
        short[] samples = new short[frames * channels];
        var rest = packed[Header..];
        for (int channel = 0; channel < channels; channel++)
        {
            var past = Past.Read(rest);
            rest = rest[Past.Bytes..];
            for (int first = 0; first < frames; first += BlockSamples, rest = rest[BlockBytes..])
            {
                int guess = Math.Min(rest[0] >> 4, Predictors.Length - 1), shift = Math.Min(rest[0] & 15, LargestShift);
                for (int i = 0; i < Math.Min(BlockSamples, frames - first); i++)
                {
                    int step = (sbyte)(rest[1 + i / 2] << (i % 2 == 0 ? 4 : 0)) >> 4;
                    samples[(first + i) * channels + channel] = past.Next(Predictors[guess], step << shift);
                }
            }
        }

        return (rate, channels, samples);
    }

    private static int Blocks(int frames) => (int)(((long)frames + BlockSamples - 1) / BlockSamples);

    /// <summary>
    /// Tries every predictor with every step size and keeps the pair that comes closest. That of the last block comes first:
    /// it is mostly good, and the others are soon given up.
    /// </summary>
    private static Past PackBlock(ReadOnlySpan<short> block, Past past, byte lastWay, Span<byte> packed)
    {
        Span<byte> steps = stackalloc byte[BlockBytes];
        long least = long.MaxValue;
        var after = past;
        for (int g = 0; g < Predictors.Length; g++)
            for (int s = 0; s <= LargestShift; s++)
            {
                int guess = ((lastWay >> 4) + g) % Predictors.Length, shift = ((lastWay & 15) + s) % (LargestShift + 1);
                var now = past;
                long off = 0;
                steps.Clear();
                steps[0] = (byte)(guess << 4 | shift);
                for (int i = 0; i < BlockSamples && off < least; i++)
                {
                    int missing = block[i] - now.Guess(Predictors[guess]);
                    int step = Math.Clamp((missing + (1 << shift >> 1)) >> shift, -8, 7);
                    steps[1 + i / 2] |= (byte)((step & 15) << (i % 2 * 4));
                    long error = block[i] - now.Next(Predictors[guess], step << shift);
                    off += error * error;
                }

                if (off >= least)
                    continue;

                least = off;
                after = now;
                steps.CopyTo(packed);
            }

        return after;
    }

    /// <summary>The last two samples, from which the next is guessed.</summary>
    private struct Past(int last, int before)
    {
        public const int Bytes = 4;

        private int last = Sample(last), before = Sample(before);

        public static Past Read(ReadOnlySpan<byte> packed) =>
            new(BinaryPrimitives.ReadInt16LittleEndian(packed), BinaryPrimitives.ReadInt16LittleEndian(packed[2..]));

        public readonly void CopyTo(Span<byte> packed)
        {
            BinaryPrimitives.WriteInt16LittleEndian(packed, (short)last);
            BinaryPrimitives.WriteInt16LittleEndian(packed[2..], (short)before);
        }

        public readonly int Guess((int Last, int Before) weights) => (last * weights.Last + before * weights.Before + 32) >> 6;

        public short Next((int Last, int Before) weights, int correction)
        {
            (before, last) = (last, Sample(Guess(weights) + correction));
            return (short)last;
        }

        private static int Sample(int value) => Math.Clamp(value, short.MinValue, short.MaxValue);
    }
}
