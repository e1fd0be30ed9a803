using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>The quads of a sprite that is stretched, sliced, tiled or partly filled.</summary>
internal static class PictureQuads
{
    public static void Draw(PictureWidget widget, Sprite sprite, Canvas canvas, uint color)
    {
        var box = widget.DrawingBox;
        var uv = sprite.Uv;
        var flip = widget.Flip;
        if ((flip & Flip.Horizontally) != 0)
            (uv.X, uv.Z) = (uv.Z, uv.X);
        if ((flip & Flip.Vertically) != 0)
            (uv.Y, uv.W) = (uv.W, uv.Y);

        var pen = new Pen(canvas, widget, sprite.Texture, box, color);
        switch (widget.Type)
        {
            case Filling.Sliced or Filling.Advanced when !sprite.Border.IsEmpty:
                Slice(pen, sprite, box, uv, widget.FillCentre, flip);
                break;
            case Filling.Tiled:
                Tile(pen, sprite, box, uv);
                break;
            case Filling.Filled when widget.FillWay == FillWay.Radial:
                Fan(pen, box, uv, widget.FillAmount, widget.FillInverted);
                break;
            case Filling.Filled:
                Fill(pen, box, uv, widget);
                break;
            default:
                pen.Quad(box, uv);
                break;
        }
    }

    private static void Slice(in Pen pen, Sprite sprite, Vector4 box, Vector4 uv, bool centre, Flip flip)
    {
        var border = sprite.Border;
        if ((flip & Flip.Horizontally) != 0)
            border = border with { Left = border.Right, Right = border.Left };
        if ((flip & Flip.Vertically) != 0)
            border = border with { Top = border.Bottom, Bottom = border.Top };

        float unit = sprite.PixelSize;
        // A widget smaller than its borders squeezes them.
        float squeezeX = Math.Min(1, (box.Z - box.X) / Math.Max(1, (border.Left + border.Right) * unit));
        float squeezeY = Math.Min(1, (box.W - box.Y) / Math.Max(1, (border.Top + border.Bottom) * unit));
        float u = (uv.Z - uv.X) / sprite.Width, v = (uv.W - uv.Y) / sprite.Height;

        ReadOnlySpan<float> xs = [box.X, box.X + border.Left * unit * squeezeX, box.Z - border.Right * unit * squeezeX, box.Z];
        ReadOnlySpan<float> ys = [box.Y, box.Y + border.Bottom * unit * squeezeY, box.W - border.Top * unit * squeezeY, box.W];
        ReadOnlySpan<float> us = [uv.X, uv.X + border.Left * u, uv.Z - border.Right * u, uv.Z];
        ReadOnlySpan<float> vs = [uv.W, uv.W - border.Bottom * v, uv.Y + border.Top * v, uv.Y];

        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
            {
                if (x == 1 && y == 1 && !centre)
                    continue;
                if (xs[x + 1] - xs[x] > 0.001f && ys[y + 1] - ys[y] > 0.001f)
                    pen.Quad(new(xs[x], ys[y], xs[x + 1], ys[y + 1]), new(us[x], vs[y + 1], us[x + 1], vs[y]));
            }
    }

    private static void Tile(in Pen pen, Sprite sprite, Vector4 box, Vector4 uv)
    {
        float stepX = sprite.Width * sprite.PixelSize, stepY = sprite.Height * sprite.PixelSize;
        if (stepX < 1 || stepY < 1)
            return;

        for (float y = box.Y; y < box.W - 0.01f; y += stepY)
            for (float x = box.X; x < box.Z - 0.01f; x += stepX)
            {
                float wide = Math.Min(1, (box.Z - x) / stepX), high = Math.Min(1, (box.W - y) / stepY);
                pen.Quad(
                    new(x, y, x + stepX * wide, y + stepY * high),
                    new(uv.X, uv.W + (uv.Y - uv.W) * high, uv.X + (uv.Z - uv.X) * wide, uv.W));
            }
    }

    private static void Fill(in Pen pen, Vector4 box, Vector4 uv, PictureWidget widget)
    {
        float amount = widget.FillAmount, hidden = 1 - amount;
        if (amount <= 0)
            return;

        if (widget.FillWay == FillWay.Horizontal)
        {
            float cut = (box.Z - box.X) * hidden, cutUv = (uv.Z - uv.X) * hidden;
            if (widget.FillInverted)
                (box.X, uv.X) = (box.X + cut, uv.X + cutUv);
            else
                (box.Z, uv.Z) = (box.Z - cut, uv.Z - cutUv);
        }
        else
        {
            float cut = (box.W - box.Y) * hidden, cutUv = (uv.W - uv.Y) * hidden;
            if (widget.FillInverted)
                (box.Y, uv.W) = (box.Y + cut, uv.W - cutUv);
            else
                (box.W, uv.Y) = (box.W - cut, uv.Y + cutUv);
        }

        pen.Quad(box, uv);
    }

    /// <summary>A pie that begins at the top and runs with the clock.</summary>
    private static void Fan(in Pen pen, Vector4 box, Vector4 uv, float amount, bool inverted)
    {
        if (amount <= 0)
            return;

        if (amount >= 1)
        {
            pen.Quad(box, uv);
            return;
        }
        // The rectangle's outline as fractions of a turn: its corners lie at odd eighths.
        var last = OnEdge(0, inverted);
        for (float from = 0; from < amount;)
        {
            float to = Math.Min(amount, MathF.Floor((from + 0.125f) * 4 + 1) / 4 - 0.125f);
            if (to <= from)
                to = amount;
            var next = OnEdge(to, inverted);
            pen.Triangle(box, uv, new(0.5f, 0.5f), last, next);
            last = next;
            from = to + 1e-6f;
        }
    }

    private static Vector2 OnEdge(float turn, bool inverted)
    {
        float angle = turn * MathF.Tau;
        var (x, y) = (MathF.Sin(angle), MathF.Cos(angle));
        float reach = 0.5f / Math.Max(MathF.Abs(x), MathF.Abs(y));
        return new(0.5f + (inverted ? -x : x) * reach, 0.5f + y * reach);
    }

    /// <summary>Draws parts of one widget, tinted by its gradient.</summary>
    private readonly ref struct Pen(Canvas canvas, PictureWidget widget, Texture texture, Vector4 whole, uint color)
    {
        private readonly ref readonly Matrix4x4 toWorld = ref widget.Node.ToWorld;

        public void Quad(Vector4 box, Vector4 uv)
        {
            if (widget.Gradient is null)
            {
                canvas.Quad(texture, toWorld, box, uv, color, widget.Look);
                return;
            }

            var vertices = canvas.Quads(texture, 1);
            SetVertex(ref vertices[0], new(box.X, box.Y), new(uv.X, uv.W));
            SetVertex(ref vertices[1], new(box.X, box.W), new(uv.X, uv.Y));
            SetVertex(ref vertices[2], new(box.Z, box.W), new(uv.Z, uv.Y));
            SetVertex(ref vertices[3], new(box.Z, box.Y), new(uv.Z, uv.W));
        }

        /// <summary>Points are fractions of the whole box from its bottom left.</summary>
        public void Triangle(Vector4 box, Vector4 uv, Vector2 a, Vector2 b, Vector2 c)
        {
            var vertices = canvas.Quads(texture, 1);
            Point(ref vertices[0], box, uv, a);
            Point(ref vertices[1], box, uv, b);
            Point(ref vertices[2], box, uv, c);
            Point(ref vertices[3], box, uv, c);
        }

        private void Point(ref Vertex vertex, Vector4 box, Vector4 uv, Vector2 at) => SetVertex(
            ref vertex,
            new(box.X + (box.Z - box.X) * at.X, box.Y + (box.W - box.Y) * at.Y),
            new(uv.X + (uv.Z - uv.X) * at.X, uv.W + (uv.Y - uv.W) * at.Y));

        private void SetVertex(ref Vertex vertex, Vector2 at, Vector2 uv)
        {
            uint tint = color;
            if (widget.Gradient is var (top, bottom))
            {
                float height = (at.Y - whole.Y) / Math.Max(0.001f, whole.W - whole.Y);
                tint = (Color.Lerp(bottom, top, height) * widget.Color.WithAlpha(widget.FinalAlpha)).Packed;
            }

            canvas.SetVertex(ref vertex, toWorld, at, uv, tint, widget.Look);
        }
    }
}
