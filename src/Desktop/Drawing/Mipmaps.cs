using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>Makes the mipmaps of a texture. Without a graphics card the driver takes many times as long for it.</summary>
internal static unsafe class Mipmaps
{
    private const uint EveryOtherChannel = 0x00ff00ff, HalfForRounding = 0x00020002;

    /// <summary>How many mipmaps a texture has.</summary>
    public static int Count(int width, int height) => BitOperations.Log2((uint)Math.Max(width, height));

    /// <summary>Gives the texture in use all its mipmaps, down to one pixel.</summary>
    public static void AddMipmaps(this GL gl, int width, int height, byte* pixels)
    {
        int room = HalfOf(width) * HalfOf(height);
        void* smaller = NativeMemory.Alloc((nuint)room, sizeof(uint));
        var source = new ReadOnlySpan<uint>(pixels, width * height);
        for (int level = 1; width > 1 || height > 1; level++)
        {
            Halve(source, width, height, new(smaller, room));
            (width, height) = (HalfOf(width), HalfOf(height));
            gl.TexImage2D(
                FlatTextures.Flat, level, InternalFormat.Rgba8, (uint)width, (uint)height, border: 0, PixelFormat.Rgba, PixelType.UnsignedByte, smaller);
            source = new(smaller, width * height);
        }

        NativeMemory.Free(smaller);
        gl.ShrinkTextureBy(TextureMinFilter.LinearMipmapLinear);
    }

    /// <summary>Averages each two by two pixels. The target may be the source itself.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static void Halve(ReadOnlySpan<uint> source, int width, int height, Span<uint> target)
    {
        int columns = HalfOf(width), nextColumn = Math.Min(1, width - 1), nextRow = Math.Min(1, height - 1);
        for (int y = 0; y < HalfOf(height); y++)
        {
            var upper = source.Slice(FirstOfPair(y, height) * width, width);
            var lower = source.Slice((FirstOfPair(y, height) + nextRow) * width, width);
            var row = target.Slice(y * columns, columns);
            for (int x = 0; x < row.Length; x++)
            {
                int left = FirstOfPair(x, width);
                row[x] = Average(upper[left], upper[left + nextColumn], lower[left], lower[left + nextColumn]);
            }
        }
    }

    private static int HalfOf(int side) => Math.Max(1, side / 2);

    /// <summary>An odd side leaves out a pixel in its middle, so that both edges stay where they are.</summary>
    private static int FirstOfPair(int pair, int side) => 2 * pair + (pair > side >> 2 ? side & 1 : 0);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Average(uint a, uint b, uint c, uint d) => AverageOfTwoChannels(a, b, c, d) | AverageOfTwoChannels(a >> 8, b >> 8, c >> 8, d >> 8) << 8;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint AverageOfTwoChannels(uint a, uint b, uint c, uint d) =>
        ((a & EveryOtherChannel) + (b & EveryOtherChannel) + (c & EveryOtherChannel) + (d & EveryOtherChannel) + HalfForRounding) >> 2 & EveryOtherChannel;
}
