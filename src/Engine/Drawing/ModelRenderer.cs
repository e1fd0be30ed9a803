namespace Brambello.Engine.Drawing;

/// <summary>How a model takes light.</summary>
public enum Surface
{
    /// <summary>Shines and casts a shadow.</summary>
    Toy,

    /// <summary>Dull; shadows fall on it.</summary>
    Ground,

    /// <summary>A ground whose texture has transparent parts.</summary>
    Film,
}

/// <summary>Shows a model to the perspective cameras that see its layer. With an alpha below 1 it is see-through.</summary>
public sealed class ModelRenderer : Renderer
{
    public Model? Model { get; set; }
    public Surface Surface { get; set; }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        if (Model is { Texture.Destroyed: false } model)
            canvas.View?.Add(new(model, Node.ToWorld, color, Surface));
    }
}
