using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap;

/// <summary>The places that the lobby's scene has for the things of the world. In other scenes they are null.</summary>
public static class WorldScene
{
    public static Node? Camera => Find("WorldGroup/Root_Camera");
    public static Node? Planet => Find("WorldGroup/Root_Prefab/planet");
    public static Node? Animals => Find("WorldGroup/Root_Prefab/animals");
    public static Node? Produces => Find("WorldGroup/Root_Prefab/produces");
    public static Node? Effects => Find("WorldGroup/Root_Prefab/fx");

    /// <summary>Builds a template below its place, whose layer it takes. Null when there is no template.</summary>
    public static Node? Create(Template? template, Node? parent) => template is null ? null : SceneWorld.Current.Builder.Build(template, parent);

    /// <summary>Builds a template that must have a component; without it nothing is left standing.</summary>
    public static T? Create<T>(Template? template, Node? parent) where T : Component
    {
        var node = Create(template, parent);
        var component = node?.Get<T>();
        if (component is null)
            node?.Destroy();
        return component;
    }

    private static Node? Find(string path) => SceneWorld.Current.Find(path);
}
