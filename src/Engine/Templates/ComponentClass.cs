using System.Collections.Concurrent;
using System.Reflection;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Templates;

/// <summary>An operation that templates, animations and timed calls may run by its name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OperationAttribute : Attribute;

/// <summary>A public field or property that a template may set.</summary>
public sealed class Member
{
    private readonly FieldInfo? asField;
    private readonly PropertyInfo? asProperty;
    private bool? isRequired;

    internal Member(FieldInfo info) => (asField, Name, Type) = (info, info.Name, info.FieldType);

    internal Member(PropertyInfo info) => (asProperty, Name, Type) = (info, info.Name, info.PropertyType);

    public string Name { get; }
    public Type Type { get; }

    /// <summary>The type of one entry, for arrays and lists.</summary>
    public Type? ItemType => Type.IsArray ? Type.GetElementType()
        : Type.IsGenericType && Type.GetGenericTypeDefinition() == typeof(List<>) ? Type.GetGenericArguments()[0] : null;

    /// <summary>Takes an object or a component, or several.</summary>
    public bool IsReference => IsReferenceType(ItemType ?? Type);

    /// <summary>A reference whose type allows no null: a template has to fill it.</summary>
    public bool IsRequired => isRequired ??= IsReference && Nullability() == NullabilityState.NotNull;

    public object? Get(object target) => asField is null ? asProperty!.GetValue(target) : asField.GetValue(target);

    public void Set(object target, object? value)
    {
        if (asField is null)
            asProperty!.SetValue(target, value);
        else
            asField.SetValue(target, value);
    }

    internal static bool IsReferenceType(Type type) => type == typeof(Node) || typeof(Component).IsAssignableFrom(type);

    private NullabilityState Nullability()
    {
        var context = new NullabilityInfoContext();
        return (asField is null ? context.Create(asProperty!) : context.Create(asField)).WriteState;
    }
}

/// <summary>One operation of a component class, with no argument or one.</summary>
public sealed class Operation(MethodInfo method)
{
    private readonly MethodInvoker invoker = MethodInvoker.Create(method);

    /// <summary>Clips call with the same few numbers again and again, which are read and boxed once.</summary>
    private readonly ConcurrentDictionary<string, object?> knownValues = new();

    public Type? ArgumentType { get; } = method.GetParameters() is [var only, ..] ? only.ParameterType : null;

    public void Call(Component target, object? argument = null)
    {
        if (ArgumentType is null)
            invoker.Invoke(target);
        else
            invoker.Invoke(target, argument);
    }

    /// <summary>False when the text is no value of the argument's type.</summary>
    internal bool TryReadArgument(string text, out object? value)
    {
        value = null;
        if (ArgumentType is null || knownValues.TryGetValue(text, out value))
            return true;
        if (!ValueReader.TryRead(ArgumentType, text, out value))
            return false;

        if (ArgumentType.IsValueType)
            knownValues[text] = value;
        return true;
    }
}

/// <summary>
/// What files may know of a component class: its public members that can be written, and its declared operations.
/// Nothing else of the program can be reached from a file.
/// </summary>
public sealed class ComponentClass
{
    private static readonly ConcurrentDictionary<Type, ComponentClass> known = new();

    private readonly Dictionary<string, Member> members = [];
    private readonly Dictionary<string, Operation> operations = [];

    private ComponentClass(Type type)
    {
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (!field.IsInitOnly)
                members[field.Name] = new(field);
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (property is { SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0)
                members.TryAdd(property.Name, new(property));
        foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            if (method.GetCustomAttribute<OperationAttribute>(true) is not null && method.GetParameters().Length < 2)
                operations.TryAdd(method.Name, new(method));
    }

    public IEnumerable<Member> Members => members.Values;

    public static ComponentClass Of(Type type) => known.GetOrAdd(type, static t => new(t));

    public static ComponentClass Of(Component component) => Of(component.GetType());

    public Member? Member(string name) => members.GetValueOrDefault(name);

    /// <summary>Finds a member by this name, or by the same with a capital first letter.</summary>
    public Member? MemberLike(string name) => Member(name) ?? Member(char.ToUpperInvariant(name[0]) + name[1..]);

    public Operation? Operation(string name) => operations.GetValueOrDefault(name);

    /// <summary>Runs an operation whose argument comes as text. False when the component has none of that name, or can't read the argument.</summary>
    public static bool Call(Component target, string name, string? argument = null)
    {
        if (Of(target).Operation(name) is not { } operation)
            return false;
        if (!operation.TryReadArgument(argument ?? "0", out object? value))
            return false;
        operation.Call(target, value);
        return true;
    }

    /// <summary>The same for a call that is written in one piece, like "Play(2)".</summary>
    public static bool CallWritten(Component target, string call)
    {
        string[] words = call.Split('(', ')');
        return Call(target, words[0], words.ElementAtOrDefault(1));
    }
}
