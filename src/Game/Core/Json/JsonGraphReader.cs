using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Brambello.Game.Core.Json;

/// <summary>Builds the objects of one JSON text. Whatever does not fit ends the reading: there is no half-read graph.</summary>
internal sealed class JsonGraphReader(JsonRecords records)
{
    private readonly Dictionary<string, object> shared = [];
    private FieldInfo? place;

    /// <summary>The field that was read last. Error messages name it.</summary>
    public string Place => place is null ? "the root" : $"{place.DeclaringType!.Name}.{place.Name}";

    /// <param name="filled">The list or map that the owner's constructor made, to take the entries.</param>
    public object? Read(JsonElement json, Type type, object? filled = null) => json.ValueKind switch
    {
        JsonValueKind.Null when !type.IsValueType => null,
        JsonValueKind.Object => ReadObject(json, type, filled),
        JsonValueKind.Array when IsMap(type) => ReadPairs(json, Map(type, filled)),
        JsonValueKind.Array when type.IsArray => ReadArray(json, type.GetElementType()!),
        JsonValueKind.Array when IsList(type) => ReadList(json, type, filled),
        JsonValueKind.Number when type.IsEnum => Enum.ToObject(type, json.GetInt64()),
        JsonValueKind.Number => ReadNumber(json, type),
        JsonValueKind.String when type.IsEnum => ReadName(json.GetString()!, type),
        JsonValueKind.String when type == typeof(string) => json.GetString(),
        JsonValueKind.True or JsonValueKind.False when type == typeof(bool) => json.GetBoolean(),
        _ => throw Misfit(json, type),
    };

    public static bool IsReserved(string key) => key is "$type" or "$id" or "$ref" or "$version" or "$content";

    public static bool IsMap(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    public static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    private object? ReadObject(JsonElement json, Type type, object? filled)
    {
        JsonElement content = default;
        string? id = null;
        foreach (var property in json.EnumerateObject())
        {
            if (property.NameEquals("$ref"))
                return Shared(property.Value.GetString(), type);

            if (property.NameEquals("$type"))
                type = Narrow(type, records[property.Value.GetString()]);
            else if (property.NameEquals("$id"))
                id = property.Value.GetString();
            else if (property.NameEquals("$content"))
                content = property.Value;
        }

        if (content.ValueKind != JsonValueKind.Undefined)
        {
            object? value = Read(content, type, filled);
            if (id is not null && value is not null)
                shared.Add(id, value);
            return value;
        }

        if (IsMap(type))
        {
            var map = Map(type, filled);
            if (id is not null)
                shared.Add(id, map);
            return ReadEntries(json, map);
        }

        var record = records[type];
        object built = record.Create();
        if (id is not null)
            shared.Add(id, built);
        return ReadMembers(json, record, built);
    }

    private object Shared(string? id, Type type)
    {
        if (id is null || !shared.TryGetValue(id, out object? value))
            throw new JsonException($"\"$ref\" {id} has no object before it.");
        return type.IsInstanceOfType(value) ? value : throw new JsonException($"\"$ref\" {id} is no {type.Name}.");
    }

    private static Type Narrow(Type declared, Type named) =>
        declared.IsAssignableFrom(named) ? named : throw new JsonException($"A {named.Name} cannot stand where a {declared.Name} is expected.");

    private object ReadMembers(JsonElement json, JsonRecord record, object built)
    {
        foreach (var property in json.EnumerateObject())
        {
            if (record.Find(property.Name) is not { } field)
            {
                if (!records.RefusesUnknownKeys || IsReserved(property.Name))
                {
                    continue;
                }

                throw new JsonException($"{built.GetType().Name} has no \"{property.Name}\".");
            }

            place = field;
            var type = field.FieldType;
            object? filled = IsList(type) || IsMap(type) ? field.GetValue(built) : null;
            field.SetValue(built, Read(property.Value, type, filled));
        }

        return built;
    }

    private IDictionary ReadEntries(JsonElement json, IDictionary map)
    {
        var (keyType, valueType) = Arguments(map);
        foreach (var property in json.EnumerateObject())
        {
            if (IsReserved(property.Name))
                continue;

            object key = keyType == typeof(string) ? property.Name
                : keyType.IsEnum ? ReadName(property.Name, keyType)
                : throw new JsonException($"A map by {keyType.Name} is written as a list of \"Key\" and \"Value\".");
            map[key] = Read(property.Value, valueType);
        }

        return map;
    }

    private IDictionary ReadPairs(JsonElement json, IDictionary map)
    {
        var (keyType, valueType) = Arguments(map);
        foreach (var pair in json.EnumerateArray())
        {
            object? key = Read(pair.GetProperty("Key"), keyType);
            map[key!] = Read(pair.GetProperty("Value"), valueType);
        }

        return map;
    }

    private IList ReadList(JsonElement json, Type type, object? filled)
    {
        var list = (IList)(filled ?? Activator.CreateInstance(type)!);
        var item = type.GetGenericArguments()[0];
        foreach (var element in json.EnumerateArray())
            list.Add(Read(element, item));
        return list;
    }

    private Array ReadArray(JsonElement json, Type item)
    {
        var array = Array.CreateInstance(item, json.GetArrayLength());
        int i = 0;
        foreach (var element in json.EnumerateArray())
            array.SetValue(Read(element, item), i++);
        return array;
    }

    private static IDictionary Map(Type type, object? filled) => (IDictionary)(filled ?? Activator.CreateInstance(type)!);

    private static (Type Key, Type Value) Arguments(IDictionary map)
    {
        var arguments = map.GetType().GetGenericArguments();
        return (arguments[0], arguments[1]);
    }

    private static object ReadNumber(JsonElement json, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 when json.TryGetInt32(out int value) => value,
        TypeCode.Single => json.GetSingle(),
        TypeCode.Double => json.GetDouble(),
        >= TypeCode.SByte and <= TypeCode.Decimal => Convert.ChangeType(json.GetDecimal(), type, CultureInfo.InvariantCulture),
        _ => throw Misfit(json, type),
    };

    /// <summary>Reads one or several names of an enumeration, with commas between. A number in quotes is no name.</summary>
    private static object ReadName(string names, Type type) =>
        names.AsSpan().TrimStart() is [var first, ..] && (char.IsLetter(first) || first == '_') && Enum.TryParse(type, names, out object? value)
            ? value
            : throw new JsonException($"{type.Name} has no \"{names}\".");

    private static JsonException Misfit(JsonElement json, Type type) => new($"A {type.Name} cannot be read from {json.ValueKind}.");
}
