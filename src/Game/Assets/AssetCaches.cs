namespace Brambello.Game.Assets;

/// <summary>Loaded assets by their type and path; the letter case of a path makes no difference.</summary>
internal sealed class AssetCaches
{
    private readonly Dictionary<(Type, string), object> assets = [];

    public T? Find<T>(string path) where T : class => assets.GetValueOrDefault(Key<T>(path)) as T;

    public void Add<T>(string path, T asset) where T : class => assets[Key<T>(path)] = asset;

    public void Clear() => assets.Clear();

    private static (Type, string) Key<T>(string path) => (typeof(T), path.ToLowerInvariant());
}
