using System.Numerics;
using System.Runtime.InteropServices;

namespace Brambello.Engine.Drawing;

public readonly record struct PlacedModel(Model Model, Matrix4x4 ToWorld, Color Color, Surface Surface)
{
    public bool IsSeeThrough => Color.A < 1 || Surface == Surface.Film;
}

/// <summary>From where, and in what light, models are seen.</summary>
/// <param name="Fineness">Pixels that are rendered along the side of one window pixel: 2 smooths the edges, less than 1 saves time.</param>
public readonly record struct Sight(Ray Eye, Matrix4x4 ToClip, Lighting Lighting, float Fineness);

/// <summary>
/// The models that one perspective camera sees in a frame. The window renders them to <see cref="Texture"/> before any quad,
/// and the draw list shows that texture like any other.
/// </summary>
public sealed class ModelView
{
    private readonly List<PlacedModel> models = [];
    private readonly Plane[] sides = new Plane[4];

    /// <summary>Transparent where no model is; its first row is the lowest. Only the window knows its size.</summary>
    public Texture Texture { get; } = new("models", 1, 1, static _ => { });

    public Sight Sight { get; private set; }
    public ReadOnlySpan<PlacedModel> Models => CollectionsMarshal.AsSpan(models);

    internal void Begin(in Sight sight)
    {
        Sight = sight;
        models.Clear();
        var columns = Matrix4x4.Transpose(sight.ToClip);
        for (int i = 0; i < sides.Length; i++)
            sides[i] = Plane.Normalize(new(columns.W + columns[i / 2] * (i % 2 * 2 - 1)));
    }

    /// <summary>Leaves out what is too far outside the view even for its shadow to show.</summary>
    internal void Add(in PlacedModel model)
    {
        var to = model.ToWorld;
        float reach = model.Model.RadiusAt(to);
        foreach (var side in sides)
            if (Plane.DotCoordinate(side, to.Translation) < -reach)
                return;
        models.Add(model);
    }
}
