namespace Brambello.Engine.Drawing;

/// <summary>The sprites of one folder, on one texture.</summary>
public sealed class Atlas
{
    private readonly Dictionary<string, Sprite> byName = [];

    public Atlas(string name, Texture texture, IReadOnlyList<Sprite> sprites)
    {
        Name = name;
        Texture = texture;
        Sprites = sprites;
        foreach (var sprite in sprites)
            byName[sprite.Name] = sprite;
    }

    public string Name { get; }
    public Texture Texture { get; }
    public IReadOnlyList<Sprite> Sprites { get; }

    public Sprite? Find(string? name) => name is not null && byName.TryGetValue(name, out var sprite) ? sprite : null;
}
