namespace Brambello.Engine.Assets;

/// <summary>What an archive entry is read as. The numbers stand in archives: add new ones at the end.</summary>
public enum AssetKind : byte
{
    /// <summary>Raw bytes or text: tables, levels, anything that the game parses itself.</summary>
    Text,
    /// <summary>Many sprites on one page.</summary>
    Atlas,
    /// <summary>A single image; in the file it is an atlas with one sprite.</summary>
    Texture,
    Template,
    Animator,
    Sound,
    Font,
    Video,
    Settings,
    Shader,
    Material,
    PhysicsMaterial,
    Model,
}
