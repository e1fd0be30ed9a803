using System.Reflection;

namespace Brambello.Game.Core.Extensions;

public static class ReflectionExtension
{
    /// <summary>Lists every class in these assemblies that derives from the given one, directly or further down. The game doesn't use it yet.</summary>
    public static Type[] GetAllDerivedTypes(this IEnumerable<Assembly> assemblies, Type type) =>
        [.. assemblies.SelectMany(assembly => assembly.GetTypes()).Where(found => found.IsSubclassOf(type))];
}
