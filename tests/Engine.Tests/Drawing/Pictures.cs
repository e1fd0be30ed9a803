using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.Engine.Tests.Drawing;

/// <summary>Small textures for tests.</summary>
public static class Pictures
{
    /// <summary>Four quarters: red and green above, blue and white below.</summary>
    public static Texture Quarters(int side = 8) => Texture("quarters", side, (x, y) => (x * 2 < side, y * 2 < side) switch
    {
        (true, true) => SKColors.Red,
        (false, true) => SKColors.Lime,
        (true, false) => SKColors.Blue,
        _ => SKColors.White,
    });

    /// <summary>A soft round light.</summary>
    public static Texture Light(int side = 64) => Texture("light", side, (x, y) =>
    {
        float distance = new System.Numerics.Vector2(x + 0.5f - side / 2f, y + 0.5f - side / 2f).Length() / (side / 2f);
        byte light = (byte)(255 * Math.Clamp(1.2f * (1 - distance), 0, 1));
        return new(light, light, light, light);
    });

    public static Sprite Whole(Texture texture, float pixelSize = 1) =>
        new(texture.Name, texture, 0, 0, texture.Width, texture.Height) { PixelSize = pixelSize };

    private static Texture Texture(string name, int side, Func<int, int, SKColor> paint)
    {
        byte[] pixels = new byte[side * side * 4];
        for (int i = 0; i < side * side; i++)
        {
            var color = paint(i % side, i / side);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (color.Red, color.Green, color.Blue, color.Alpha);
        }

        return new(name, side, side, use => use(pixels));
    }
}
