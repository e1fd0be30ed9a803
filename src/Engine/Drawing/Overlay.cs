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
/// <param name="Fits">The text wraps and shrinks to stay within its area.</param>
public readonly record struct OverlayStyle(float Size, Color Color, bool Bold = false, Vector2 Align = default, bool Fits = false);

/// <summary>Texts and controls over the finished frame, for developers. The listeners of <see cref="Pass"/> add them anew in each drawn frame.</summary>
public sealed class Overlay(SceneWorld world)
{
    private struct Item
    {
        public PixelArea Area;
        public TextLayout Layout;
        public Color Color;
        public Color? Ground;
    }

    private const float TitleHeight = 30;

    private static readonly Color frame = new(0, 0, 0, 0.6f), track = new(1, 1, 1, 0.35f);

    private readonly List<Item> items = [];
    private readonly Fonts fonts = Run.Of<Fonts>();
    private int count;

    /// <summary>Raised for each drawn frame; only its listeners may call the other operations.</summary>
    public EventList<Overlay> Pass { get; } = new();

    public void Text(PixelArea area, string text, OverlayStyle style) => Add(area, text, style, ground: null);

    /// <summary>A dark background for other controls, with a title at its top.</summary>
    public void Box(PixelArea area, string title)
    {
        Fill(area, frame);
        Text(area with { Height = TitleHeight }, title, Centred(TitleHeight / 2));
    }

    /// <summary>True in the frame in which a press that began on the button ends there.</summary>
    public bool Button(PixelArea area, string text)
    {
        Add(area, text, Centred(area.Height * 0.7f), frame);
        return IsClicked(area);
    }

    /// <summary>Returns the value, which a click flips.</summary>
    public bool Toggle(PixelArea area, bool value, string text)
    {
        value ^= IsClicked(area);
        float side = area.Height;
        Fill(new(area.X + side / 8, area.Y + side / 8, side * 0.75f, side * 0.75f), track);
        if (value)
            Fill(new(area.X + side / 4, area.Y + side / 4, side / 2, side / 2), Color.White);
        Text(area with { X = area.X + side * 1.25f }, text, new(side * 0.7f, Color.White, Align: new(0, 0.5f)));
        return value;
    }

    /// <summary>Returns the value, which follows a press that began on the slider.</summary>
    public float Slider(PixelArea area, float value, float least, float most)
    {
        foreach (ref readonly var pointer in world.Input.Pointers)
            if (area.Contains(pointer.Position - pointer.Dragged))
                value = float.Lerp(least, most, Math.Clamp((pointer.Position.X - area.X) / area.Width, 0, 1));
        float thumb = area.Height / 2, part = Math.Clamp((value - least) / (most - least), 0, 1);
        Fill(area with { Y = area.Y + area.Height * 0.4f, Height = area.Height * 0.2f }, track);
        Fill(new(area.X + part * (area.Width - thumb), area.Y + thumb / 2, thumb, thumb), Color.White);
        return value;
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
            if (item.Ground is { } ground)
                canvas.Quad(Canvas.White.Texture, place, new(0, 0, area.Width * unit, area.Height * unit), Canvas.White.Uv, ground.Packed);
            var align = item.Layout.Align;
            place.Translation += new Vector3(align * new Vector2(area.Width, area.Height) * unit, 0);
            item.Layout.Draw(canvas, place, align, item.Color);
        }
    }

    private static OverlayStyle Centred(float size) => new(size, Color.White, Align: new(0.5f, 0.5f), Fits: true);

    private bool IsClicked(PixelArea area)
    {
        foreach (ref readonly var pointer in world.Input.Pointers)
            if (pointer.WentUp && area.Contains(pointer.Position) && area.Contains(pointer.Position - pointer.Dragged))
                return true;
        return false;
    }

    private void Fill(PixelArea area, Color color) => Add(area, "", style: default, color);

    private void Add(PixelArea area, string text, OverlayStyle style, Color? ground)
    {
        if (count == items.Count)
            items.Add(new() { Layout = new() { Markup = false } });

        ref var item = ref CollectionsMarshal.AsSpan(items)[count++];
        item.Area = area;
        item.Color = style.Color;
        item.Ground = ground;

        var layout = item.Layout;
        layout.Font = fonts[FontRole.Description];
        layout.Text = text;
        layout.Align = style.Align;
        layout.Overflow = style.Fits ? Overflow.Shrink : Overflow.ResizeFreely;
        layout.Box = style.Fits ? new Vector2(area.Width, area.Height) / world.Screen.Scale : default;
        layout.MaxLines = style.Fits ? Math.Max(1, (int)(area.Height / style.Size)) : 0;
        layout.FontSize = style.Size / world.Screen.Scale;
        layout.Effect = style.Bold ? TextEffect.Outline : TextEffect.None;
        layout.EffectColor = style.Color;
        layout.EffectDistance = new(layout.FontSize * 0.025f);
    }
}
