using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Drawing;

/// <summary>What a material can set for its shader. The members are the ids of the names.</summary>
public enum MaterialProperty { None = -1, Color, MainTexture, Intensity, EffectAmount, Area }

/// <summary>How a renderer draws its texture. It is shared until a renderer asks for a copy of its own, and holds no texture itself.</summary>
public sealed class Material
{
    private static readonly string[] names = ["_Color", "_MainTex", "_Intensity", "_EffectAmount", "_Area"];

    private readonly Vector4[] values = new Vector4[names.Length];
    private HashSet<string>? keywords;

    public Material() : this(Shader.Plain)
    {
    }

    public Material(Shader shader)
    {
        Shader = shader;
        values[(int)MaterialProperty.Color] = Vector4.One;
    }

    public Material(Material other)
    {
        Shader = other.Shader;
        RenderQueue = other.RenderQueue;
        other.values.CopyTo(values, 0);
        if (other.keywords is { } set)
            keywords = [.. set];
    }

    /// <summary>The run's own plain material, which renderers share at first.</summary>
    public static Material Plain => Run.Of<Material>();

    public Shader Shader { get; set; }
    public int RenderQueue { get; set; } = DrawOrder.FirstQueue;

    public Color Color
    {
        get => GetColor(MaterialProperty.Color);
        set => SetColor(MaterialProperty.Color, value);
    }

    /// <summary>Shifts the texture inside its quad, as a fraction of its size; what leaves on one side comes in on the other.</summary>
    public Vector2 TextureOffset
    {
        get => Get(MaterialProperty.MainTexture).AsVector2();
        set => Set(MaterialProperty.MainTexture, value.AsVector4());
    }

    public Look Look
    {
        get
        {
            float intensity = GetFloat(MaterialProperty.Intensity);
            if (Shader == Shader.Burn)
                return new(Burn: (byte)(Math.Clamp(intensity, 0, 1) * 255));
            if (Shader != Shader.Gray)
                return default;
            return new(GetFloat(MaterialProperty.EffectAmount) > 0 ? Tone.Grey : intensity > 1 ? Tone.Bright : Tone.Plain);
        }
    }

    /// <summary>The part of the world that shows (left, bottom, right, top), or null for all.</summary>
    public Vector4? Area => Shader == Shader.AreaClip ? Get(MaterialProperty.Area) : null;

    /// <summary>The id behind a name such as "_Color".</summary>
    public static MaterialProperty Property(string name) => (MaterialProperty)Array.IndexOf(names, name);

    public bool Has(MaterialProperty property) => Shader.Has(property);
    public bool Has(string property) => Has(Property(property));

    public Vector4 Get(MaterialProperty property) => Has(property) ? values[(int)property] : default;
    public Vector4 Get(string property) => Get(Property(property));

    /// <summary>Properties that the shader does not know are left alone.</summary>
    public void Set(MaterialProperty property, Vector4 value)
    {
        if (Has(property))
            values[(int)property] = value;
    }

    public void Set(string property, Vector4 value) => Set(Property(property), value);

    public float GetFloat(MaterialProperty property) => Get(property).X;
    public float GetFloat(string property) => GetFloat(Property(property));
    public void SetFloat(MaterialProperty property, float value) => Set(property, new(value, 0, 0, 0));
    public void SetFloat(string property, float value) => SetFloat(Property(property), value);

    public Color GetColor(MaterialProperty property)
    {
        var value = Get(property);
        return new(value.X, value.Y, value.Z, value.W);
    }

    public Color GetColor(string property) => GetColor(Property(property));
    public void SetColor(MaterialProperty property, Color value) => Set(property, new(value.R, value.G, value.B, value.A));
    public void SetColor(string property, Color value) => SetColor(Property(property), value);

    /// <summary>Keywords are only kept: no shader reads them. The game doesn't use it yet.</summary>
    public bool HasKeyword(string keyword) => keywords?.Contains(keyword) ?? false;

    public void SetKeyword(string keyword, bool on)
    {
        if (on)
            (keywords ??= []).Add(keyword);
        else
            keywords?.Remove(keyword);
    }
}
