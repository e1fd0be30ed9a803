using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brambello.Game.Core.Json;

/// <summary>
/// The record classes that one kind of JSON file may name and build; a file can build nothing else.
/// Make a table once and keep it in a static readonly field: it never changes, and any thread may use it.
/// </summary>
/// <param name="tagNamespace">What stands before the class name in a "$type" tag.</param>
public sealed class JsonRecords(string tagNamespace, params IEnumerable<Type> types)
{
    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true, IndentSize = 4, NewLine = "\n" };

    private readonly Dictionary<Type, JsonRecord> byType =
        types.ToDictionary(type => type, type => new JsonRecord(type, $"{tagNamespace}.{type.Name}"));

    /// <summary>Whether an unknown key is an error. Files that people write by hand need that: a misspelt key would go unnoticed.</summary>
    public bool RefusesUnknownKeys { get; init; }

    private readonly Dictionary<string, Type> byTag = types.ToDictionary(type => $"{tagNamespace}.{type.Name}");

    /// <exception cref="JsonException">The text is no JSON, or anything in it does not fit the records.</exception>
    public T? Read<T>(string json) where T : class
    {
        using var document = JsonDocument.Parse(json);
        var reader = new JsonGraphReader(this);
        try
        {
            return (T?)reader.Read(document.RootElement, typeof(T));
        }
        catch (Exception e)
        {
            throw new JsonException($"{reader.Place}: {e.Message}", e);
        }
    }

    /// <exception cref="JsonException">The graph holds something that is no record of this table.</exception>
    public string Write<T>(T? value) where T : class =>
        new JsonGraphWriter(this).Write(value, typeof(T))?.ToJsonString(Indented) ?? "null";

    internal JsonRecord this[Type type] =>
        byType.GetValueOrDefault(type) ?? throw new JsonException($"{type.Name} is no record of this kind of file.");

    internal Type this[string? tag] =>
        tag is not null && byTag.TryGetValue(tag, out var type) ? type : throw new JsonException($"There is no record \"{tag}\".");
}

/// <summary>A record class with the fields that its JSON object holds.</summary>
internal sealed class JsonRecord(Type type, string tag)
{
    private readonly Dictionary<string, FieldInfo> byName = Members(type).ToDictionary(m => m.Name, m => m.Field);

    public string Tag => tag;

    public IReadOnlyList<(string Name, FieldInfo Field)> Fields { get; } = [.. Members(type)];

    public FieldInfo? Find(string name) => byName.GetValueOrDefault(name);

    public object Create() => type.IsAbstract
        ? throw new JsonException($"{type.Name} needs a \"$type\" that says which one it is.")
        : Activator.CreateInstance(type, nonPublic: true)!;

    private static IEnumerable<(string Name, FieldInfo Field)> Members(Type type)
    {
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
        {
            foreach (var field in t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                MemberInfo? member = field.IsDefined(typeof(CompilerGeneratedAttribute)) ? AutomaticProperty(field) : field;
                if (member is null || member.IsDefined(typeof(JsonIgnoreAttribute)))
                    continue;

                bool isPublic = member is PropertyInfo property ? property.GetMethod is { IsPublic: true } : field.IsPublic;
                if (isPublic || member.IsDefined(typeof(JsonIncludeAttribute)))
                    yield return (member.Name, field);
            }
        }
    }

    private static PropertyInfo? AutomaticProperty(FieldInfo backing)
    {
        int end = backing.Name.IndexOf('>');
        return end < 1 ? null : backing.DeclaringType!.GetProperty(backing.Name[1..end],
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
    }
}
