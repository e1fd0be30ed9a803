using System.Reflection;

namespace Brambello.Game.Core.Extensions;

public static class ReflectionExtension
{
    /// <summary>Every class in these assemblies that derives from the given one, directly or further down.</summary>
    public static Type[] GetAllDerivedTypes(this IEnumerable<Assembly> assemblies, Type type) =>
        [.. assemblies.SelectMany(assembly => assembly.GetTypes()).Where(found => found.IsSubclassOf(type))];
}
