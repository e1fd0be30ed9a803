using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Walking;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>Makes an ellipse around its object walkable, except where the large toys below it stand or are going to grow.</summary>
public sealed class WalkableLawn : Component
{
    /// <summary>Animals step over narrower toys.</summary>
    private const float LeastSolidWidth = 1.4f;

    /// <summary>The share of a toy's width that animals keep from its middle.</summary>
    private const float Clearance = 0.45f;

    public Vector2 Radii;

    protected override void OnCreate()
    {
        var middle = Flat(Node.Position);
        var solids = Node.GetAllBelow<ModelRenderer>(hiddenToo: true)
            .Where(static toy => toy.Surface == Surface.Toy && toy.Node.LocalScale.X >= LeastSolidWidth)
            .Select(static toy => (At: Flat(toy.Node.Position), Radius: toy.Node.LocalScale.X * Clearance))
            .ToList();
        Node.GetOrAdd<WalkableGround>().Cells = WalkGrid.Of(middle - Radii, middle + Radii,
            point => ((point - middle) / Radii).Length() <= 1 && solids.TrueForAll(toy => Vector2.Distance(point, toy.At) > toy.Radius));
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
