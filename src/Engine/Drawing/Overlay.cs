using System.Numerics;
using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Text;

namespace Brambello.Engine.Drawing;

/// <summary>A rectangle of the window in pixels, y down.</summary>
public readonly record struct PixelArea(float X, float Y, float Width, float Height)
{
    public bool Contains(Vector2 pixel) => pixel.X >= X && pixel.Y >= Y && pixel.X < X + Width && pixel.Y < Y + Height;
}

/// <param name="Size">Font size in pixels.</param>
/// <param name="Align">Where the text stands in its area: (0, 0) is bottom left.</param>
public readonly record struct OverlayStyle(float Size, Color Color, bool Bold = false, Vector2 Align = default);

/// <summary>Texts and buttons over the finished picture, for developers: whoever listens tells them anew for each drawn frame.</summary>
public sealed class Overlay(SceneWorld world)
{
    private struct Item
    {
        public PixelArea Area;
        public TextLayout Layout;
        public Color Color;
        public bool HasFrame;
    }

    private static readonly Color frame = new(0, 0, 0, 0.6f);

    private readonly List<Item> items = [];
    private readonly Fonts fonts = Run.Of<Fonts>();
    private int count;

    /// <summary>Raised for each drawn frame; only its listeners may call the other operations.</summary>
    public EventList<Overlay> Pass { get; } = new();

    public void Text(PixelArea area, string text, OverlayStyle style) => Add(area, text, style, hasFrame: false);

    /// <summary>True in the frame in which a press that began on the button ends there.</summary>
    public bool Button(PixelArea area, string text)
    {
        Add(area, text, new(area.Height * 0.6f, Color.White, Align: new(0.5f, 0.5f)), hasFrame: true);
        foreach (ref readonly var pointer in world.Input.Pointers)
            if (pointer.WentUp && area.Contains(pointer.Position) && area.Contains(pointer.Position - pointer.Dragged)) return true;
        return false;
    }

    internal void Ask()
    {
        count = 0;
        Pass.Raise(this);
    }

    internal void Draw(Canvas canvas)
    {
        float unit = 1 / world.Screen.Scale;
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(items)[..count])
        {
            var area = item.Area;
            var corner = world.Screen.ToUnits(new(area.X, area.Y + area.Height));
            var place = Matrix4x4.CreateTranslation(new(corner, 0));
            if (item.HasFrame) canvas.Quad(Canvas.White.Texture, place, new(0, 0, area.Width * unit, area.Height * unit), Canvas.White.Uv, frame.Packed);
            var align = item.Layout.Align;
            place.Translation += new Vector3(align * new Vector2(area.Width, area.Height) * unit, 0);
            item.Layout.Draw(canvas, place, align, item.Color);
        }
    }

    private void Add(PixelArea area, string text, OverlayStyle style, bool hasFrame)
    {
        if (count == items.Count) items.Add(new() { Layout = new() { Overflow = Overflow.ResizeFreely, Markup = false } });
        ref var item = ref CollectionsMarshal.AsSpan(items)[count++];
        (item.Area, item.Color, item.HasFrame) = (area, style.Color, hasFrame);
        var layout = item.Layout;
        (layout.Font, layout.Text, layout.Align) = (fonts[FontRole.Description], text, style.Align);
        layout.FontSize = style.Size / world.Screen.Scale;
        (layout.Effect, layout.EffectColor, layout.EffectDistance) =
            (style.Bold ? TextEffect.Outline : TextEffect.None, style.Color, new(layout.FontSize * 0.025f));
    }
}
