namespace Brambello.Engine.Drawing;

/// <summary>A way to draw textures, with the properties that a material may set for it.</summary>
public sealed class Shader
{
    public static readonly Shader Plain = new("Unlit/Transparent Colored");
    public static readonly Shader Burn = new("Unlit/Transparent Colored Burn", MaterialProperty.Intensity);

    /// <summary>Turns grey with an effect amount, or brighter with an intensity; grey wins.</summary>
    public static readonly Shader Gray = new("Unlit/Transparent Colored (Gray)", MaterialProperty.EffectAmount, MaterialProperty.Intensity);

    /// <summary>Shows only what lies inside the area.</summary>
    public static readonly Shader AreaClip = new("Glimra/Particles Additive Area Clip", MaterialProperty.Area);

    private static readonly Shader[] all = [Plain, Burn, Gray, AreaClip];

    private readonly MaterialProperty[] properties;

    private Shader(string name, params MaterialProperty[] properties) => (Name, this.properties) = (name, properties);

    public string Name { get; }

    public static Shader? Find(string name) => Array.Find(all, s => s.Name == name);

    public bool Has(MaterialProperty property) =>
        property is MaterialProperty.Color or MaterialProperty.MainTexture || properties.Contains(property);
}
