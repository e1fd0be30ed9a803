/*
 * Checks that halving a picture averages its pixels channel by channel.
 */
using Brambello.Desktop.Drawing;

namespace Brambello.Desktop.Tests;

public sealed class MipmapTests
{
    [Theory]
    [InlineData(2, new uint[] { 0xff0000ff, 0xff00ff00, 0xffff0000, 0 }, new uint[] { 0xbf404040 })]
    [InlineData(1, new uint[] { 10, 20, 30, 50 }, new uint[] { 15, 40 })]
    [InlineData(7, new uint[] { 10, 20, 30, 50, 255, 60, 80 }, new uint[] { 15, 40, 70 })]
    [InlineData(4, new uint[] { 4, 4, 8, 8, 4, 4, 8, 8, 0, 0, 2, 2, 4, 4, 4, 4 }, new uint[] { 4, 8, 2, 3 })]
    public void Each_channel_is_averaged_by_itself_and_an_odd_side_keeps_its_edges(int width, uint[] pixels, uint[] halved)
    {
        // Source and target are one array, so halving in place must work. Of 7 pixels in a row the
        // middle one, 255, is dropped.
        Mipmaps.Halve(pixels, width, pixels.Length / width, pixels);
        Assert.Equal(halved, pixels[..halved.Length]);
    }
}
