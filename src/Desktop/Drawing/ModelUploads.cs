using Brambello.Engine.Drawing;
using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>Brings models to the graphics card when they are first drawn. They stay while their textures do, and while any model is shown.</summary>
internal sealed class ModelUploads(GL gl) : IDisposable
{
    private readonly Dictionary<Model, Mesh<ModelVertex>> uploaded = [];

    public void Draw(Model model)
    {
        if (!uploaded.TryGetValue(model, out var mesh))
            mesh = uploaded[model] = Upload(model.Read());
        mesh.Draw(firstIndex: 0, mesh.IndexCount);
    }

    public void FreeUnused()
    {
        foreach (var (model, mesh) in uploaded)
        {
            if (model.Texture.Handle != 0)
                continue;
            mesh.Dispose();
            uploaded.Remove(model);
        }
    }

    public void Dispose()
    {
        foreach (var mesh in uploaded.Values)
            mesh.Dispose();
        uploaded.Clear();
    }

    private Mesh<ModelVertex> Upload(Triangles triangles)
    {
        var mesh = new Mesh<ModelVertex>(gl, [new(3), new(3), new(2), VertexField.Color], triangles.Indices);
        mesh.Fill(triangles.Vertices, BufferUsageARB.StaticDraw);
        return mesh;
    }
}
