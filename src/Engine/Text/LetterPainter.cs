using System.Numerics;
using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Text;

/// <summary>The settings of a <see cref="TextLayout"/> that change its look and move no character.</summary>
internal readonly record struct TextPaint(Color Color, Look Look, TextEffect Effect, Color EffectColor, Vector2 EffectDistance, int ShownLetters);

/// <summary>Draws arranged characters with their shadow or outline, from glyphs that are as fine as the window's pixels.</summary>
internal sealed class LetterPainter(List<Letter> letters, TextLines lines)
{
    private const int LargestPixels = 400;

    /// <summary>The glyph page may fill up and begin anew while the glyphs are looked up, so that is tried again.</summary>
    private const int MostTries = 3;

    /// <summary>The characters hold glyphs of this size and outline, from this epoch of the glyph page.</summary>
    private (int Pixels, int Outline, int Epoch) found;

    public void ForgetPictures() => found = default;

    public void Draw(Canvas canvas, GlyphPage page, in Matrix3x2 toScreen, Vector2 corner, in TextPaint paint)
    {
        int pixels = Math.Clamp((int)MathF.Round(lines.FontSize * canvas.PixelsPerUnit * Zoom(toScreen)), 1, LargestPixels);
        float pixelsPerUnit = pixels / lines.FontSize;
        var distance = paint.EffectDistance;
        int outline = paint.Effect == TextEffect.Outline ? Math.Max(1, (int)MathF.Round(distance.X * pixelsPerUnit * 2)) : 0;
        page.Frame = canvas.Frame;
        int epoch = page.Epoch;
        FindPictures(page, pixels, outline);

        // What was drawn earlier in this frame points at glyphs that are gone.
        if (page.Epoch != epoch)
            canvas.IsVoid = true;

        var target = new Target(canvas, page.Texture, toScreen, pixelsPerUnit);
        if (paint.Effect == TextEffect.Shadow)
        {
            DrawLayer(target, corner + new Vector2(distance.X, -distance.Y), paint, isEffect: true);
        }
        else if (paint.Effect == TextEffect.Outline)
        {
            float drop = distance.Y - distance.X;
            if (drop > 0)
                DrawLayer(target, corner - new Vector2(0, drop), paint, isEffect: true);
            DrawLayer(target, corner, paint, isEffect: true);
        }

        DrawLayer(target, corner, paint, isEffect: false);
    }

    /// <summary>How much larger than itself the text is shown, in steps of two: an opening window must not draw all characters anew in each frame.</summary>
    private static float Zoom(in Matrix3x2 toScreen)
    {
        float scale = new Vector2(toScreen.M21, toScreen.M22).Length();
        return scale > 1.42f ? MathF.Pow(2, MathF.Round(MathF.Log2(scale))) : 1;
    }

    private void FindPictures(GlyphPage page, int pixels, int outline)
    {
        for (int tries = 0; found != (pixels, outline, page.Epoch) && tries < MostTries; tries++)
        {
            found = (pixels, outline, page.Epoch);
            foreach (ref var letter in CollectionsMarshal.AsSpan(letters))
            {
                letter.Fill = page.Find(letter.Glyph, pixels, outline: 0);
                letter.Rim = outline == 0 ? letter.Fill : page.Find(letter.Glyph, pixels, outline);
            }
        }
    }

    private void DrawLayer(in Target target, Vector2 corner, in TextPaint paint, bool isEffect)
    {
        const uint AlphaBits = 0xff000000;
        uint color = isEffect ? (paint.EffectColor with { A = paint.EffectColor.A * paint.Color.A }).Packed : paint.Color.Packed;
        var all = CollectionsMarshal.AsSpan(letters);
        foreach (var line in lines.All)
            foreach (ref var letter in all[line.First..Math.Clamp(paint.ShownLetters, line.First, line.End)])
            {
                ref var place = ref isEffect ? ref letter.Rim : ref letter.Fill;
                if (place.IsBlank)
                    continue;

                var pen = corner + letter.Pen;
                var box = place.Box / target.PixelsPerUnit + new Vector4(pen, pen.X, pen.Y);
                uint own = !isEffect && letter.Tint is { } tint ? tint | (color & AlphaBits) : color;
                target.Canvas.Quad(target.Texture, target.ToScreen, box, place.Uv, own, paint.Look);
            }
    }

    private readonly record struct Target(Canvas Canvas, Texture Texture, Matrix3x2 ToScreen, float PixelsPerUnit);
}
