/*
 * Checks that merging a small texture into a larger one changes only the pixels it covers.
 */
using Brambello.Engine.Drawing;
using Brambello.Game.Core;

namespace Brambello.Game.Tests.Core;

public class TexturesUtilsTests
{
    private static Texture Plain(int size, byte red, byte alpha) =>
        new("plain", size, size, use => use(Enumerable.Repeat<byte[]>([red, 0, 0, alpha], size * size).SelectMany(p => p).ToArray()));

    [Theory]
    [InlineData(200, 255, 200)]
    [InlineData(0, 0, 100)]
    [InlineData(100, 127, 113)]
    public void Only_the_covered_pixels_change(byte red, byte alpha, byte expected)
    {
        byte[] pixels = [];
        TexturesUtils.MergeTextures(Plain(4, 100, 255), Plain(3, red, alpha), 2, 2)!.Read(p => pixels = p.ToArray());
        // A 3 by 3 texture at (2, 2) overhangs the 4 by 4 one, leaving columns and rows 2 and 3:
        // pixels 10, 11, 14 and 15.
        for (int i = 0; i < 16; i++)
            Assert.Equal(i is 10 or 11 or 14 or 15 ? expected : 100, pixels[i * 4]);
    }
}
