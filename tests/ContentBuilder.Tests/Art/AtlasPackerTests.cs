using System.Runtime.InteropServices;
using Brambello.ContentBuilder.Art;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Tests.Art;

public sealed class AtlasPackerTests
{
    [Fact]
    public void No_picture_touches_another_and_each_keeps_its_pixels()
    {
        var random = new Random(5);
        var pictures = Enumerable.Range(1, 200)
            .Select(i => new Picture($"{i}", Fill(random.Next(1, 150), random.Next(1, 150), new SKColor((uint)(0xff000000 | i)))))
            .ToList();

        var atlas = AtlasPacker.Pack("all", pictures)!;

        uint[] page = Pixels(atlas);
        bool[] covered = new bool[page.Length];
        foreach (var (picture, sprite) in pictures.Zip(atlas.Sprites))
        {
            Assert.Equal((picture.Name, picture.Bitmap.Width, picture.Bitmap.Height), (sprite.Name, sprite.Width, sprite.Height));
            uint color = page[sprite.Y * atlas.Texture.Width + sprite.X];
            Assert.Equal(int.Parse(picture.Name), (int)(color >> 16 & 0xff));
            for (int y = sprite.Y - 1; y <= sprite.Y + sprite.Height; y++)
            {
                for (int x = sprite.X - 1; x <= sprite.X + sprite.Width; x++)
                {
                    int at = y * atlas.Texture.Width + x;
                    Assert.False(covered[at]);
                    Assert.Equal(color, page[at]);
                    covered[at] = true;
                }
            }
        }

        Assert.True(covered.Count(pixel => pixel) > 0.85 * page.Length, "the page is well filled");
    }

    [Fact]
    public void Clear_rims_become_padding_unless_the_picture_is_sliced()
    {
        var star = Fill(20, 30, SKColors.Transparent);
        using (var canvas = new SKCanvas(star))
            canvas.DrawRect(3, 5, 10, 12, new SKPaint { Color = SKColors.Red });

        var atlas = AtlasPacker.Pack("ui",
        [
            new Picture("star", star, PixelSize: 0.5f),
            new Picture("frame", star, new Sides(4, 4, 4, 4)),
            new Picture("nothing", Fill(8, 9, SKColors.Transparent)),
        ])!;

        Assert.Equal(new Sprite("star", atlas.Texture, 0, 0, 10, 12) { Padding = new Sides(3, 7, 5, 13), PixelSize = 0.5f }, atlas.Sprites[0] with
        {
            X = 0,
            Y = 0,
        });
        Assert.Equal(new Sprite("frame", atlas.Texture, 0, 0, 20, 30) { Border = new Sides(4, 4, 4, 4) }, atlas.Sprites[1] with { X = 0, Y = 0 });
        Assert.Equal((1, 1), (atlas.Sprites[2].Width, atlas.Sprites[2].Height));
        Assert.Equal(0u, Pixels(atlas)[(atlas.Sprites[0].Y - 1) * atlas.Texture.Width + atlas.Sprites[0].X]);
    }

    [Fact]
    public void Too_many_pictures_are_refused()
    {
        var large = Fill(2100, 2100, SKColors.Red);
        Assert.Null(AtlasPacker.Pack("all", [.. Enumerable.Range(0, 4).Select(i => new Picture($"{i}", large))]));
    }

    private static SKBitmap Fill(int width, int height, SKColor color)
    {
        var bitmap = new SKBitmap(width, height);
        bitmap.Erase(color);
        return bitmap;
    }

    private static uint[] Pixels(Atlas atlas)
    {
        uint[] pixels = [];
        atlas.Texture.Read(bytes => pixels = MemoryMarshal.Cast<byte, uint>(bytes).ToArray());
        return pixels;
    }
}
