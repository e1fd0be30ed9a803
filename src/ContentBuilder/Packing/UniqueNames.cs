using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Packing;

/// <summary>Refuses names that are taken. The game finds sprites, templates, animators and sounds by name, so a second one would hide the first.</summary>
internal sealed class UniqueNames(Problems problems)
{
    private readonly Dictionary<(string Kind, string Name), string> owners = [];

    public void Add(SourceFile source, Archive archive, ArchiveEntry entry)
    {
        if (entry.Kind is AssetKind.Text or AssetKind.Font)
            return;

        Add(source, entry.Kind.ToString(), entry.Name);
        if (entry.Kind != AssetKind.Atlas)
            return;

        foreach (var sprite in AtlasFile.Read(entry.Name, () => archive.OpenRead(entry)).Sprites)
            if (AssetLibrary.IsSharedName(sprite.Name))
                Add(source, "Sprite", sprite.Name);
    }

    private void Add(SourceFile source, string kind, string name)
    {
        if (owners.TryAdd((kind, name), source.File))
            return;
        problems.Add(source.File, 0, $"{kind} {name} exists already in {Path.GetFileName(owners[(kind, name)])}");
    }
}
