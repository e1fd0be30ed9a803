using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Art;

/// <summary>Makes a texture of the one picture in an art description, pixel for pixel, for code that depends on its size.</summary>
public static class TextureBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        var pictures = ArtAtlas.Draw(source.File, problems).ToList();
        if (problems.Any)
            return;

        if (pictures is not [var picture])
        {
            problems.Add(source.File, 0, $"a texture is one picture, not {pictures.Count}");
            return;
        }

        var (width, height) = (picture.Bitmap.Width, picture.Bitmap.Height);

        // A span of the bitmap's own pixels would not keep the collector from freeing them.
        byte[] pixels = picture.Bitmap.Bytes;
        var texture = new Texture(picture.Name, width, height, use => use(pixels));
        var file = new MemoryStream();
        AtlasFile.Write(file, new Atlas(picture.Name, texture, [new Sprite(picture.Name, texture, 0, 0, width, height)]));
        output.Add(source.Path + ".png", source.BuiltIn, AssetKind.Texture, file.GetBuffer().AsSpan(0, (int)file.Length));
    }
}
