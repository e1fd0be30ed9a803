using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder;

/// <summary>Takes fonts out of their packages by a list: the name in the game, then the file, one font a line.</summary>
public sealed class FontBuilder(string packageFolder)
{
    public void Build(SourceFile source, Output output, Problems problems)
    {
        foreach (var (index, line) in File.ReadLines(source.File).Index())
        {
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var name, var file])
            {
                if (line.Trim() is not ("" or ['#', ..]))
                    problems.Add(source.File, index + 1, "expected the name of a font and its file");
                continue;
            }

            string path = Path.Combine(packageFolder, file);
            if (File.Exists(path))
                output.Add("fonts/" + name, source.BuiltIn, AssetKind.Font, File.ReadAllBytes(path));
            else
                problems.Add(source.File, index + 1, $"there is no file {file} in the packages");
        }
    }
}
