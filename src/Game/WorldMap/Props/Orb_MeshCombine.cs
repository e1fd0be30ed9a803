using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap.Props;

/// <summary>Merges the models on and below its object into one, which looks as they did. The game doesn't use it yet.</summary>
public sealed class Orb_MeshCombine : Component
{
    /// <summary>The object takes this place, which becomes the origin of the merged model. Without one it goes to its parent's origin.</summary>
    public Node? centerPosition;

    public bool autoCenterThis = true;

    /// <summary>A model has one texture, so every further texture gets a merged model of its own on a new child.</summary>
    [Operation]
    public void CombineMeshesChildrens()
    {
        var renderers = Node.GetAllBelow<ModelRenderer>().FindAll(static renderer => renderer.Model is not null);
        var parts = renderers.ConvertAll(static renderer => (Model: renderer.Model!, renderer.Node.ToWorld, renderer.Surface));
        foreach (var renderer in renderers)
            if (renderer.Node != Node)
                renderer.Node.Active = false;

        MoveToCentre();
        if (!Matrix4x4.Invert(Node.ToWorld, out var toLocal))
            return;

        Node? holder = null;
        foreach (var group in parts.GroupBy(static part => (part.Model.Texture, part.Surface)))
        {
            holder = holder is null ? Node : Node.AddChild(group.Key.Texture.Name);
            var merged = holder.GetOrAdd<ModelRenderer>();
            merged.Model = ModelMerging.Merge(Node.Name, [.. group.Select(part => (part.Model, part.ToWorld * toLocal))]);
            merged.Surface = group.Key.Surface;
        }
    }

    protected override void OnCreate()
    {
        if (autoCenterThis)
            centerPosition = Node;
    }

    private void MoveToCentre()
    {
        var centre = centerPosition ?? Node.Parent;
        (Node.Position, Node.Rotation) = centre is null ? (Vector3.Zero, Quaternion.Identity) : (centre.Position, centre.Rotation);
    }
}
