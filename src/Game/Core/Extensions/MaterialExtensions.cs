using System.Diagnostics.CodeAnalysis;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Changes materials that may be null. Only properties that a material has are set. The game doesn't use it yet.</summary>
public static class MaterialExtensions
{
    /// <summary>Compares two shaders by name. A missing shader equals no other.</summary>
    public static bool EqualShader([NotNullWhen(true)] this Shader? a, [NotNullWhen(true)] Shader? b) => a is not null && a.Name == b?.Name;

    /// <summary>Sets the shader of all models that are shown on and below the object.</summary>
    public static void SetMaterialShader(this Node node, Shader? shader)
    {
        if (shader is null)
            return;

        foreach (var renderer in node.GetAllBelow<MeshRenderer>())
            if (!renderer.SharedMaterial.Shader.EqualShader(shader))
                renderer.Material.Shader = shader;
    }

    public static void SetMaterialShader(this IReadOnlyList<Material?>? materials, Shader shader) =>
        materials.ForEach(material => material.Shader = shader);

    public static void SetMaterialFloat(this IReadOnlyList<Material?>? materials, string property, float value) =>
        materials.SetMaterialFloat(Material.Property(property), value);

    public static void SetMaterialFloat(this IReadOnlyList<Material?>? materials, MaterialProperty property, float value) =>
        materials.ForEach(material => material.SetFloat(property, value));

    /// <summary>Sets the property for all renderers of a type that are shown on and below the object.</summary>
    public static void SetMaterialFloat<T>(this Node? node, string property, float value) where T : Renderer
    {
        if (node.Gone())
            return;

        foreach (var renderer in node.GetAllBelow<T>())
            if (renderer.SharedMaterial.Has(property))
                renderer.Material.SetFloat(property, value);
    }

    public static void SetMaterialColor(this IReadOnlyList<Material?>? materials, string property, Color color) =>
        materials.ForEach(material => material.SetColor(property, color));

    public static void SetMaterialKeyword(this IReadOnlyList<Material?>? materials, string keyword, bool enable) =>
        materials.ForEach(material => material.SetKeyword(keyword, enable));

    private static void ForEach(this IReadOnlyList<Material?>? materials, Action<Material> change)
    {
        for (int i = 0; i < materials?.Count; i++)
            if (materials[i] is { } material)
                change(material);
    }
}
