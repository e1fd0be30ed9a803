using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>Draws something at a place of its own in the drawing order.</summary>
public abstract class Renderer : Component, IDrawSource, IDrawn, IHasAlpha, IHasColor
{
    private Material? material;
    private bool ownsMaterial;

    public SortingLayer SortingLayer { get; set; }
    public int SortingOrder { get; set; }
    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>The opacity that the widgets above it in a window leave it.</summary>
    internal float AlphaAbove { get; set; } = 1;

    /// <summary>The material as it is, which other renderers may use too.</summary>
    public Material SharedMaterial
    {
        get => material ??= Material.Plain;
        set => (material, ownsMaterial) = (value, false);
    }

    /// <summary>A copy that belongs to this renderer alone, made when first asked for.</summary>
    public Material Material
    {
        get
        {
            if (!ownsMaterial)
                (material, ownsMaterial) = (new(SharedMaterial), true);
            return material!;
        }
        set => (material, ownsMaterial) = (value, true);
    }

    /// <summary>Raised just before it takes its place in the drawing order: the last chance to change that.</summary>
    public event Action<Renderer>? BeforeDrawing;

    protected internal override void OnEnable() => SceneWorld.Painter.AddSource(this);

    protected internal override void OnDisable() => SceneWorld.Painter.RemoveSource(this);

    void IDrawSource.Collect(Painter painter)
    {
        if (!painter.Camera.Sees(Node.Layer))
            return;
        BeforeDrawing?.Invoke(this);
        painter.Add(this, Node.Layer, new(SortingLayer, SortingOrder, SharedMaterial.RenderQueue));
    }

    void IDrawn.Draw(Canvas canvas)
    {
        var color = Color * SharedMaterial.Color;
        color = color.WithAlpha(color.A * AlphaAbove);
        if (color.A <= 0)
            return;

        if (SharedMaterial.Area is { } area)
        {
            Vector2 a = canvas.Camera.ToScreenPoint(new(area.X, area.Y, 0)), b = canvas.Camera.ToScreenPoint(new(area.Z, area.W, 0));
            canvas.Clip = new(a.X, a.Y, b.X, b.Y);
        }

        Draw(canvas, color, SharedMaterial.Look);
    }

    protected abstract void Draw(Canvas canvas, Color color, Look look);
}
