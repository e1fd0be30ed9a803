using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Art;

/// <summary>Makes a model of each picture in an art description, and paints it with that picture.</summary>
public static class ModelBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        foreach (var picture in ArtAtlas.Draw(source.File, problems))
        {
            var (width, height) = (picture.Bitmap.Width, picture.Bitmap.Height);
            var triangles = picture.Body?.Shape(new Silhouette(picture.Bitmap));
            if (triangles is not { Indices.Length: > 0, Vertices.Length: <= ushort.MaxValue })
            {
                problems.Add(source.File, 0, $"{picture.Name} needs a body, something to see, and a grid that is not too fine");
                continue;
            }

            byte[] pixels = picture.Body!.Kind == BodyKind.Film ? picture.Bitmap.Bytes : RunOutwards(picture.Bitmap.Bytes, width);
            var texture = new Texture(picture.Name, width, height, use => use(pixels));
            var file = new MemoryStream();
            AtlasFile.Write(file, new Atlas(picture.Name, texture, [new Sprite(picture.Name, texture, 0, 0, width, height)]));
            output.Add($"models/{picture.Name}.png", builtIn: false, AssetKind.Texture, file.GetBuffer().AsSpan(0, (int)file.Length));
            output.Add($"models/{picture.Name}.model", builtIn: false, AssetKind.Model, ModelFile.Write(triangles));
        }
    }

    /// <summary>Gives each pixel that is not quite opaque the colour of the nearest one that is: else a dark seam runs around the body.</summary>
    private static byte[] RunOutwards(byte[] pixels, int width)
    {
        const int opaque = 250;
        var next = new Queue<int>();
        for (int at = 0; at < pixels.Length; at += 4)
            if (pixels[at + 3] >= opaque)
                next.Enqueue(at);
        while (next.TryDequeue(out int at))
        {
            pixels[at + 3] = 255;
            int x = at / 4 % width;
            foreach (int other in (ReadOnlySpan<int>)[x > 0 ? at - 4 : -1, x < width - 1 ? at + 4 : -1, at - width * 4, at + width * 4])
            {
                if (other < 0 || other >= pixels.Length || pixels[other + 3] >= opaque)
                    continue;
                pixels.AsSpan(at, 4).CopyTo(pixels.AsSpan(other));
                next.Enqueue(other);
            }
        }

        return pixels;
    }
}
