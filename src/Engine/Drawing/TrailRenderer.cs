using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>A ribbon along the way that the object took through the world.</summary>
public sealed class TrailRenderer : Renderer
{
    private readonly record struct Point(Vector2 Place, double Time);

    private const double ShortestStep = 1 / 65.0;

    /// <summary>A ring: the newest point moves with the object until it is old enough to stay.</summary>
    private Point[] points = [];
    private int newest, count;

    /// <summary>The sprite's left edge lies at the tail, its right edge at the object.</summary>
    public Sprite? Image { get; set; }

    /// <summary>Seconds of game time until a point of the way is gone.</summary>
    public float Life { get; set; } = 0.4f;

    /// <summary>Width at the object and at the tail.</summary>
    public FloatRange Width { get; set; } = new(40, 0);

    /// <summary>Opacity at the object and at the tail.</summary>
    public FloatRange Fade { get; set; } = new(1, 0);

    public bool Glow { get; set; }

    public void Clear() => count = 0;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Clear();
    }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        double now = SceneWorld.Clock.Now;
        Follow(now);
        while (count > 1 && now - At(count - 1).Time >= Life)
            count--;
        if (count < 2)
            return;

        var image = Image ?? Canvas.White;
        var uv = image.Uv;
        var toScreen = canvas.ToScreen(Matrix4x4.Identity);
        if (Glow)
            look = look with { Glow = 255 };
        var (place, side, part) = (At(0).Place, Across(0), 0f);
        for (int i = 1; i < count; i++)
        {
            var point = At(i);
            float nextPart = Math.Clamp((float)(now - point.Time) / Life, 0, 1);
            var nextSide = Across(i);
            uint head = Tint(part), tail = Tint(nextPart);
            float headU = uv.Z + (uv.X - uv.Z) * part, tailU = uv.Z + (uv.X - uv.Z) * nextPart;
            Vector2 headEdge = side * Width.At(part) / 2, tailEdge = nextSide * Width.At(nextPart) / 2;
            var vertices = canvas.Quads(image.Texture, 1);
            canvas.SetVertex(ref vertices[0], toScreen, point.Place - tailEdge, new(tailU, uv.W), tail, look);
            canvas.SetVertex(ref vertices[1], toScreen, point.Place + tailEdge, new(tailU, uv.Y), tail, look);
            canvas.SetVertex(ref vertices[2], toScreen, place + headEdge, new(headU, uv.Y), head, look);
            canvas.SetVertex(ref vertices[3], toScreen, place - headEdge, new(headU, uv.W), head, look);
            place = point.Place;
            side = nextSide;
            part = nextPart;
        }

        uint Tint(float at) => color.WithAlpha(color.A * Fade.At(at)).Packed;
    }

    private void Follow(double now)
    {
        int most = (int)(Life / ShortestStep) + 3;
        if (points.Length < most)
            (points, count) = (new Point[most], 0);
        var place = Node.Position;
        var here = new Point(new(place.X, place.Y), now);
        bool isNewestOldEnough = count < 2 || now - At(1).Time >= ShortestStep;
        if (count == 0 || (isNewestOldEnough && At(0).Place != here.Place))
        {
            newest = (newest + 1) % points.Length;
            count = Math.Min(count + 1, points.Length);
        }

        points[newest] = here;
    }

    /// <summary>The newest point is number 0.</summary>
    private Point At(int index) => points[(newest - index + points.Length) % points.Length];

    private Vector2 Across(int index)
    {
        var way = At(Math.Max(0, index - 1)).Place - At(Math.Min(count - 1, index + 1)).Place;
        float length = way.Length();
        return length < 1e-3f ? default : new Vector2(-way.Y, way.X) / length;
    }
}
