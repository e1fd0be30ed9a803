using System.Reflection;

namespace Brambello.Game.Core.Packing;

/// <summary>
/// Classes whose public fields are all members, and which a document may choose from by name. It can't bring any other into being.
/// </summary>
public sealed class PackedClasses(IEnumerable<Type> classes)
{
    private readonly Dictionary<string, Type> byName = classes.ToDictionary(static c => c.Name);
    private readonly Dictionary<Type, FieldInfo[]> fields =
        classes.ToDictionary(static c => c, static c => c.GetFields(BindingFlags.Public | BindingFlags.Instance));

    internal FieldInfo[] FieldsOf(Type type) =>
        fields.TryGetValue(type, out var known) ? known : throw new InvalidOperationException($"{type.Name} is not among the classes that can be saved here.");

    /// <summary>The named class where it fits, else the one that stands there by itself.</summary>
    internal object Make(string? name, Type expected)
    {
        var type = name is not null && byName.TryGetValue(name, out var named) && named.IsAssignableTo(expected) ? named : expected;
        FieldsOf(type);
        return Activator.CreateInstance(type)!;
    }
}
