using System.Reflection;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Templates;

/// <summary>The component classes that a template may name.</summary>
public sealed class ComponentClasses
{
    private readonly Dictionary<string, Type> byName = [];

    /// <summary>Where two have the same name, the later assembly's class holds.</summary>
    public ComponentClasses(params IEnumerable<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
            foreach (var type in assembly.GetTypes())
                if (type is { IsAbstract: false, IsGenericTypeDefinition: false }
                    && typeof(Component).IsAssignableFrom(type) && type.GetConstructor([]) is not null)
                    byName[type.Name] = type;
    }

    public Type? Find(string name) => byName.GetValueOrDefault(name);
}

/// <summary>Stands where a template names a component that this version of the game does not have.</summary>
public sealed class MissingComponent : Component
{
    public string ClassName { get; init; } = "";
}
