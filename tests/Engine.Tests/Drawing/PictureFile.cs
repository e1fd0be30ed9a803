using System.Numerics;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.Engine.Tests.Drawing;

/// <summary>Draws a frame as a window would, slowly and without one: for tests that look at pixels, and for people who look at files.</summary>
public sealed class PictureFile
{
    private readonly Vector4[] pixels;
    private readonly Dictionary<Texture, byte[]> textures = [];
    private readonly float scale;

    public PictureFile(DrawList picture, Vector2 visible, int width)
    {
        scale = width / visible.X;
        (Width, Height) = (width, (int)(visible.Y * scale));
        pixels = new Vector4[Width * Height];
        var back = picture.Background;
        Array.Fill(pixels, new(back.R, back.G, back.B, 1));
        foreach (var run in picture.Runs)
            for (int q = run.FirstQuad; q < run.FirstQuad + run.QuadCount; q++)
            {
                var corners = picture.Vertices.Slice(q * 4, 4);
                Triangle(run.Texture, corners[0], corners[1], corners[2]);
                Triangle(run.Texture, corners[0], corners[2], corners[3]);
            }
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The colour at a point in units from the middle of the screen.</summary>
    public Vector4 At(float x, float y) => pixels[(int)(Height / 2f - y * scale) * Width + (int)(Width / 2f + x * scale)];

    public void Save(string path)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var bytes = bitmap.GetPixelSpan();
        for (int i = 0; i < pixels.Length; i++)
            for (int part = 0; part < 4; part++)
                bytes[i * 4 + part] = (byte)(Math.Clamp(pixels[i][part], 0, 1) * 255 + 0.5f);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    private void Triangle(Texture texture, in Vertex a, in Vertex b, in Vertex c)
    {
        Vector2 pa = ToPixel(a), pb = ToPixel(b), pc = ToPixel(c);
        float area = Cross(pb - pa, pc - pa);
        if (MathF.Abs(area) < 1e-6f)
            return;

        var low = Vector2.Max(Vector2.Min(pa, Vector2.Min(pb, pc)), Vector2.Zero);
        var high = Vector2.Min(Vector2.Max(pa, Vector2.Max(pb, pc)), new(Width - 1, Height - 1));
        for (int y = (int)low.Y; y <= high.Y; y++)
            for (int x = (int)low.X; x <= high.X; x++)
            {
                var at = new Vector2(x + 0.5f, y + 0.5f);
                float wa = Cross(pb - at, pc - at) / area, wb = Cross(pc - at, pa - at) / area, wc = 1 - wa - wb;
                if (wa < 0 || wb < 0 || wc <= 0)
                    continue;

                var inside = a.Inside * wa + b.Inside * wb + c.Inside * wc;
                float clip = Math.Clamp(Math.Min(Math.Min(inside.X, inside.Y), Math.Min(inside.Z, inside.W)), 0, 1);
                if (clip == 0)
                    continue;

                var tint = Tint(a.Color) * wa + Tint(b.Color) * wb + Tint(c.Color) * wc;
                var color = Shade(Sample(texture, a.Uv * wa + b.Uv * wb + c.Uv * wc) * tint, a) * clip;
                ref var pixel = ref pixels[y * Width + x];
                pixel = color + pixel * (1 - color.W);
            }
    }

    private static Vector4 Shade(Vector4 color, in Vertex look)
    {
        float alpha = color.W;
        if (look.Tone == (byte)Tone.Grey)
            color = new(new Vector3(Vector3.Dot(color.AsVector3(), new(0.299f, 0.587f, 0.114f))), alpha);
        if (look.Tone == (byte)Tone.Bright)
            color = Vector4.Min(color * 3, new(alpha));
        color = Vector4.Lerp(color, alpha * new Vector4(1, 0.5f, 0.1f, 1), look.Burn / 255f);
        return color with { W = alpha * (1 - look.Glow / 255f) };
    }

    private Vector4 Sample(Texture texture, Vector2 uv)
    {
        if (!textures.TryGetValue(texture, out byte[]? bytes))
        {
            texture.Read(read => bytes = read.ToArray());
            textures[texture] = bytes!;
        }

        var at = uv * new Vector2(texture.Width, texture.Height) - new Vector2(0.5f);
        int x = (int)MathF.Floor(at.X), y = (int)MathF.Floor(at.Y);
        var part = at - new Vector2(x, y);
        return Vector4.Lerp(
            Vector4.Lerp(Texel(x, y), Texel(x + 1, y), part.X),
            Vector4.Lerp(Texel(x, y + 1), Texel(x + 1, y + 1), part.X), part.Y);

        Vector4 Texel(int tx, int ty)
        {
            int i = (Math.Clamp(ty, 0, texture.Height - 1) * texture.Width + Math.Clamp(tx, 0, texture.Width - 1)) * 4;
            return new Vector4(bytes![i], bytes[i + 1], bytes[i + 2], bytes[i + 3]) / 255;
        }
    }

    private Vector2 ToPixel(in Vertex corner) => new(Width / 2f + corner.Position.X * scale, Height / 2f - corner.Position.Y * scale);

    private static Vector4 Tint(uint color)
    {
        float alpha = (color >> 24) / 255f;
        return new((color & 255) / 255f * alpha, (color >> 8 & 255) / 255f * alpha, (color >> 16 & 255) / 255f * alpha, alpha);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
