using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>Shows any whole texture.</summary>
public class TextureView : Widget
{
    public Texture? Texture { get; set; }

    /// <summary>The part that shows: left, top, right, bottom from 0 to 1.</summary>
    public Vector4 Uv { get; set; } = new(0, 0, 1, 1);

    public override Texture? MainTexture => Texture is { Destroyed: false } ? Texture : null;

    public override void MakePixelPerfect()
    {
        if (Texture is { } texture)
            Size = new(texture.Width, texture.Height);
    }

    protected internal override void Draw(Canvas canvas, uint color)
    {
        if (MainTexture is { } texture)
            canvas.Quad(texture, Node.ToWorld, Box, Uv, color, Look);
    }
}
