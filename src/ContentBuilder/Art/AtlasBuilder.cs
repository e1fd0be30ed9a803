using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Art;

/// <summary>Packs the pictures of an art description into one atlas, which is always built in.</summary>
public static class AtlasBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        var pictures = ArtAtlas.Draw(source.File, problems).ToList();
        foreach (var twin in pictures.GroupBy(picture => picture.Name).Where(group => group.Count() > 1))
            problems.Add(source.File, twin.Last().Line, $"there are {twin.Count()} pictures of the name {twin.Key}");
        if (problems.Any)
            return;

        if (AtlasPacker.Pack(Path.GetFileName(source.Path), pictures) is not { } atlas)
        {
            problems.Add(source.File, 0, $"the pictures don't fit on one page of {AtlasPacker.MaxSize} x {AtlasPacker.MaxSize}");
            return;
        }

        var file = new MemoryStream();
        AtlasFile.Write(file, atlas);
        output.Add(source.Path + ".atlas", builtIn: true, AssetKind.Atlas, file.GetBuffer().AsSpan(0, (int)file.Length));
    }
}
