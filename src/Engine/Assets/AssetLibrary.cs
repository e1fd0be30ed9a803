using Brambello.Engine.Drawing;

namespace Brambello.Engine.Assets;

/// <summary>
/// Finds the assets of all open archives by their bare names: sprites of any atlas, textures, templates, animators, sounds.
/// An archive that was opened later goes before earlier ones.
/// </summary>
public sealed class AssetLibrary
{
    private readonly List<Archive> archives = [];
    private readonly List<(Archive? From, Atlas Atlas)> pages = [];
    private readonly Dictionary<(AssetKind, string), (Archive Archive, ArchiveEntry Entry)> byName = [];
    private readonly Dictionary<string, Atlas> atlases = [];
    private readonly Dictionary<string, Sprite> sprites = [];
    private readonly Dictionary<string, Model> models = [];

    public IReadOnlyList<Archive> Archives => archives;

    /// <summary>The archive that is open before the first scene. Its paths have no extensions.</summary>
    public Archive? BuiltIn { get; private set; }

    /// <summary>Rises when an archive is opened or closed.</summary>
    public int Version { get; private set; }

    /// <summary>The host opens the built-in resources before the first scene.</summary>
    public void OpenBuiltIn(Archive archive) => Open(BuiltIn = archive);

    public void Open(Archive archive)
    {
        archives.Add(archive);
        AddNames(archive);
        foreach (var entry in archive.Entries)
            if (entry.Kind == AssetKind.Atlas)
                Add(archive, AtlasFile.Read(entry.Name, () => archive.OpenRead(entry)));
        Version++;
    }

    /// <summary>Forgets an archive and destroys the textures that came from it. The caller disposes it.</summary>
    public void Close(Archive archive)
    {
        if (!archives.Remove(archive))
            return;

        foreach (var (from, atlas) in pages)
            if (from == archive)
                atlas.Texture.Destroy();
        pages.RemoveAll(page => page.From == archive);

        byName.Clear();
        atlases.Clear();
        sprites.Clear();
        models.Clear();
        archives.ForEach(AddNames);
        pages.ForEach(page => AddNames(page.Atlas));
        Version++;
    }

    /// <summary>Adds an atlas that comes from no archive. The game doesn't use it yet.</summary>
    public void Add(Atlas atlas)
    {
        Add(from: null, atlas);
        Version++;
    }

    public Atlas? Atlas(string name) => atlases.GetValueOrDefault(name);

    /// <summary>Whether a sprite can be found without its atlas. A number, such as a digit or an item id, means something else in each.</summary>
    public static bool IsSharedName(string sprite) => !sprite.All(char.IsAsciiDigit);

    public Sprite? Sprite(string? name) => name is null ? null : sprites.GetValueOrDefault(name);

    /// <summary>A texture that is no part of an atlas, as a sprite. It is read when first asked for, and stays as long as its archive.</summary>
    public Sprite? Picture(string name)
    {
        if (!byName.TryGetValue((AssetKind.Texture, name), out var found))
            return null;

        if (!atlases.TryGetValue(name, out var atlas))
            Add(found.Archive, atlas = AtlasFile.Read(name, () => found.Archive.OpenRead(found.Entry)));
        return atlas.Sprites[0];
    }

    /// <summary>Every caller gets the same object, as long as its archive is open.</summary>
    public Model? Model(string name)
    {
        if (models.TryGetValue(name, out var model))
            return model;
        if (!byName.TryGetValue((AssetKind.Model, name), out var found) || Picture(name) is not { } picture)
            return null;
        return models[name] = new(name, picture.Texture, () => ModelFile.Read(found.Archive.Read(found.Entry)));
    }

    /// <summary>Frees the textures of all models on the graphics card. Those that are drawn again are uploaded again.</summary>
    public void ReleaseModels()
    {
        foreach (var model in models.Values)
            model.Texture.Release();
    }

    public bool Has(AssetKind kind, string name) => byName.ContainsKey((kind, name));

    public byte[]? Bytes(AssetKind kind, string name) =>
        byName.TryGetValue((kind, name), out var found) ? found.Archive.Read(found.Entry) : null;

    public string? Text(AssetKind kind, string name) =>
        byName.TryGetValue((kind, name), out var found) ? found.Archive.LoadText(found.Entry.Path, kind) : null;

    /// <summary>The names of all assets of one kind.</summary>
    public IEnumerable<string> Names(AssetKind kind) => byName.Keys.Where(key => key.Item1 == kind).Select(key => key.Item2);

    private void Add(Archive? from, Atlas atlas)
    {
        pages.Add((from, atlas));
        AddNames(atlas);
    }

    private void AddNames(Archive archive)
    {
        foreach (var entry in archive.Entries)
            byName[(entry.Kind, entry.Name)] = (archive, entry);
    }

    private void AddNames(Atlas atlas)
    {
        atlases[atlas.Name] = atlas;
        foreach (var sprite in atlas.Sprites)
            if (IsSharedName(sprite.Name))
                sprites[sprite.Name] = sprite;
    }
}
