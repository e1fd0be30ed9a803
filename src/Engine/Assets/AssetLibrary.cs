using Brambello.Engine.Drawing;

namespace Brambello.Engine.Assets;

/// <summary>
/// Finds what the open archives hold by its bare name: sprites of any atlas, pictures, templates, animators, sounds.
/// An archive that was opened later goes before earlier ones.
/// </summary>
public sealed class AssetLibrary
{
    private readonly List<Archive> archives = [];
    private readonly Dictionary<(AssetKind, string), (Archive Archive, ArchiveEntry Entry)> byName = [];
    private readonly Dictionary<string, Atlas> atlases = [];
    private readonly Dictionary<string, Sprite> sprites = [];

    public IReadOnlyList<Archive> Archives => archives;

    /// <summary>Rises when an archive is opened or closed.</summary>
    public int Version { get; private set; }

    public void Open(Archive archive)
    {
        archives.Add(archive);
        Version++;
        foreach (var entry in archive.Entries)
        {
            byName[(entry.Kind, entry.Name)] = (archive, entry);
            if (entry.Kind == AssetKind.Atlas) Add(AtlasFile.Read(entry.Name, () => archive.OpenRead(entry)));
        }
    }

    /// <summary>Forgets an archive and all that came from it. The caller disposes it.</summary>
    public void Close(Archive archive)
    {
        if (!archives.Remove(archive)) return;
        var left = archives.ToArray();
        foreach (var atlas in atlases.Values) atlas.Texture.Destroy();
        archives.Clear();
        byName.Clear();
        atlases.Clear();
        sprites.Clear();
        foreach (var other in left) Open(other);
    }

    public void Add(Atlas atlas)
    {
        atlases[atlas.Name] = atlas;
        foreach (var sprite in atlas.Sprites) sprites[sprite.Name] = sprite;
        Version++;
    }

    public Atlas? Atlas(string name) => atlases.GetValueOrDefault(name);

    public Sprite? Sprite(string? name) => name is null ? null : sprites.GetValueOrDefault(name);

    public bool Has(AssetKind kind, string name) => byName.ContainsKey((kind, name));

    public byte[]? Bytes(AssetKind kind, string name) =>
        byName.TryGetValue((kind, name), out var found) ? found.Archive.Read(found.Entry) : null;

    public string? Text(AssetKind kind, string name) =>
        byName.TryGetValue((kind, name), out var found) ? found.Archive.LoadText(found.Entry.Path, kind) : null;

    /// <summary>The names of all assets of one kind.</summary>
    public IEnumerable<string> Names(AssetKind kind) => byName.Keys.Where(key => key.Item1 == kind).Select(key => key.Item2);
}
