namespace Brambello.Game.Core.Packing;

/// <summary>The classes that a document may name. It can't bring any other into being.</summary>
public sealed class PackedClasses
{
    private readonly Dictionary<string, Func<IPacked>> makers = [];

    public PackedClasses Add<T>() where T : class, IPacked, new()
    {
        makers.Add(typeof(T).Name, static () => new T());
        return this;
    }

    /// <summary>Null when the name is none of ours, or no class that fits here.</summary>
    internal T? Make<T>(string? name) => name is not null && makers.TryGetValue(name, out var make) && make() is T record ? record : default;
}
