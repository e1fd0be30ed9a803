using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Assets;

/// <summary>Creates objects from templates, and destroys them.</summary>
public static class SceneObjectFactory
{
    /// <summary>Seconds from hiding an object to destroying it, in which others can let go of it.</summary>
    private const double Farewell = 0.1;

    /// <summary>Owns the timer that destroys its object.</summary>
    private sealed class Countdown : Component;

    /// <summary>Creates an object from a template; returns null when there is no such template.</summary>
    public static Node? CreateObject(string resource, bool bundle, Node? parentObject = null)
    {
        var template = ResourcesManager.LoadCache<Template>(resource, bundle);
        return parentObject is null ? CreateObejct(template) : CreateObejct(template, parentObject);
    }

    /// <summary>Builds a template at the origin, without a parent.</summary>
    public static Node? CreateObejct(Template? template, string? name = null) =>
        template is null ? null : SceneWorld.Current.Builder.Build(template, name: name);

    public static Node? CreateObejct(Template? template, Vector3 position, Quaternion rotation)
    {
        if (CreateObejct(template) is not { } node)
            return null;
        (node.Position, node.Rotation) = (position, rotation);
        return node;
    }

    /// <summary>Builds a template at its parent's origin, without rotation or scale of its own.</summary>
    public static Node? CreateObejct(Template? template, Node parentObject)
    {
        if (template is null)
            return null;

        var node = SceneWorld.Current.Builder.Build(template, parentObject);
        node.ResetPlace();
        return node;
    }

    /// <summary>Hides an object at once and destroys it a little later.</summary>
    public static void DestroyObejct(Node? gameObejct) => DestroyObejct(gameObejct, Farewell, hide: true);

    /// <summary>Destroys an object after so many seconds of game time, at once when there are none.</summary>
    public static void DestroyObejct(Node? gameObejct, double seconds, bool hide)
    {
        if (gameObejct.Gone())
            return;

        if (hide)
            gameObejct.Active = false;
        if (seconds > 0)
            gameObejct.SceneWorld.Calls.After(gameObejct.Add<Countdown>(), seconds, gameObejct.Destroy);
        else
            gameObejct.DestroyNow();
    }
}
