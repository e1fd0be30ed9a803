using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>Finds assets by their path, in the archives or among those built into the game.</summary>
public sealed class ResourcesManager : Singleton<ResourcesManager>
{
    public void Initialize() { }

    /// <summary>Null when there is none.</summary>
    public static T? Load<T>(string filePath, bool bundle) where T : class =>
        typeof(T) == typeof(Template) ? World.Current.Templates.Find(Path.GetFileNameWithoutExtension(filePath)) as T : null;

    /// <summary>The same, kept until the next scene.</summary>
    public static T? LoadCache<T>(string filePath, bool bundle) where T : class => Load<T>(filePath, bundle);

    public Sprite? GetBlockSprite(string sprName) => World.Current.Assets.Sprite(sprName);

    public static IEnumerator<Wait> UnloadUnusedSceneAssets()
    {
        yield return Wait.Frame;
    }
}
