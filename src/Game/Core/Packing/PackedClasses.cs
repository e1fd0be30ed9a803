using System.Reflection;

namespace Brambello.Game.Core.Packing;

/// <summary>The classes that a document may name; it can create no others. All their public fields are members.</summary>
public sealed class PackedClasses(IEnumerable<Type> classes)
{
    private readonly Dictionary<string, Type> byName = classes.ToDictionary(static c => c.Name);
    private readonly Dictionary<Type, FieldInfo[]> fields =
        classes.ToDictionary(static c => c, static c => c.GetFields(BindingFlags.Public | BindingFlags.Instance));

    internal FieldInfo[] FieldsOf(Type type) =>
        fields.TryGetValue(type, out var known) ? known : throw new InvalidOperationException($"{type.Name} is not among the classes that can be saved here.");

    /// <summary>Creates the named class where it fits, else the expected one.</summary>
    internal object Make(string? name, Type expected)
    {
        var type = name is not null && byName.TryGetValue(name, out var named) && named.IsAssignableTo(expected) ? named : expected;
        FieldsOf(type);
        return Activator.CreateInstance(type)!;
    }
}
