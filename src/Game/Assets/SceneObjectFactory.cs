using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Assets;

/// <summary>Makes objects from templates.</summary>
public static class SceneObjectFactory
{
    /// <summary>At the origin, below nothing.</summary>
    public static Node? CreateObejct(Template? template, string? name = null) =>
        template is null ? null : World.Current.Builder.Build(template, name: name);
}
