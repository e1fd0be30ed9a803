using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>Turns the hues of a picture in the OKLab space, where a turned colour looks as light as it was.</summary>
public static class Recolouring
{
    public static void Apply(SKBitmap bitmap, float hue, float saturation, float light)
    {
        var (sin, cos) = MathF.SinCos(hue * MathF.PI / 180);
        var pixels = bitmap.GetPixelSpan();
        for (int i = 0; i < pixels.Length; i += 4)
        {
            if (pixels[i + 3] == 0)
                continue;

            var (r, g, b) = (ToLinear(pixels[i]), ToLinear(pixels[i + 1]), ToLinear(pixels[i + 2]));
            float l = MathF.Cbrt(0.4122214708f * r + 0.5363325363f * g + 0.0514459929f * b);
            float m = MathF.Cbrt(0.2119034982f * r + 0.6806995451f * g + 0.1073969566f * b);
            float s = MathF.Cbrt(0.0883024619f * r + 0.2817188376f * g + 0.6299787005f * b);
            float lightness = (0.2104542553f * l + 0.7936177850f * m - 0.0040720468f * s) * light;
            float redGreen = 1.9779984951f * l - 2.4285922050f * m + 0.4505937099f * s;
            float blueYellow = 0.0259040371f * l + 0.7827717662f * m - 0.8086757660f * s;
            (redGreen, blueYellow) = (saturation * (redGreen * cos - blueYellow * sin), saturation * (redGreen * sin + blueYellow * cos));
            l = Cube(lightness + 0.3963377774f * redGreen + 0.2158037573f * blueYellow);
            m = Cube(lightness - 0.1055613458f * redGreen - 0.0638541728f * blueYellow);
            s = Cube(lightness - 0.0894841775f * redGreen - 1.2914855480f * blueYellow);
            pixels[i] = FromLinear(4.0767416621f * l - 3.3077115913f * m + 0.2309699292f * s);
            pixels[i + 1] = FromLinear(-1.2684380046f * l + 2.6097574011f * m - 0.3413193965f * s);
            pixels[i + 2] = FromLinear(-0.0041960863f * l - 0.7034186147f * m + 1.7076147010f * s);
        }
    }

    private static float Cube(float value) => value * value * value;

    private static float ToLinear(byte value)
    {
        float share = value / 255f;
        return share <= 0.04045f ? share / 12.92f : MathF.Pow((share + 0.055f) / 1.055f, 2.4f);
    }

    private static byte FromLinear(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return (byte)MathF.Round(255 * (share <= 0.0031308f ? share * 12.92f : 1.055f * MathF.Pow(share, 1 / 2.4f) - 0.055f));
    }
}
