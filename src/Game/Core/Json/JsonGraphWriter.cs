using System.Collections;
using System.Globalization;
using System.Text.Json.Nodes;

namespace Brambello.Game.Core.Json;

/// <summary>Turns a graph of records into JSON; an object that is met again is written once and referred to.</summary>
internal sealed class JsonGraphWriter(JsonRecords records)
{
    private readonly Dictionary<object, JsonNode> written = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<object, string> ids = new(ReferenceEqualityComparer.Instance);

    public JsonNode? Write(object? value, Type declared) => value switch
    {
        null => null,
        string text => JsonValue.Create(text),
        bool flag => JsonValue.Create(flag),
        Enum name => JsonValue.Create(name.ToString()),
        float or double => WriteFloat((IFormattable)value),
        IConvertible number => JsonNode.Parse(number.ToString(CultureInfo.InvariantCulture)),
        _ when written.TryGetValue(value, out var first) => Refer(value, first),
        IDictionary map => WriteMap(map),
        IList list => WriteList(list),
        _ => WriteRecord(value, declared),
    };

    private JsonObject Refer(object value, JsonNode first)
    {
        if (!ids.TryGetValue(value, out string? id))
        {
            ids[value] = id = ids.Count.ToString(CultureInfo.InvariantCulture);
            Mark(value, first, id);
        }

        return new JsonObject { ["$ref"] = id };
    }

    private void Mark(object value, JsonNode first, string id)
    {
        if (first is JsonObject json)
        {
            json.Insert(0, "$id", id);
            return;
        }

        var wrapper = new JsonObject { ["$id"] = id };
        first.ReplaceWith(wrapper);
        wrapper["$content"] = first;
        written[value] = wrapper;
    }

    private JsonObject WriteRecord(object value, Type declared)
    {
        var record = records[value.GetType()];
        var json = new JsonObject();
        if (!value.GetType().IsValueType)
            written.Add(value, json);
        if (value.GetType() != declared)
            json["$type"] = record.Tag;
        foreach (var (name, field) in record.Fields)
            json[name] = Write(field.GetValue(value), field.FieldType);
        return json;
    }

    private JsonNode WriteMap(IDictionary map)
    {
        var types = map.GetType().GetGenericArguments();
        JsonNode json;
        if (types[0] == typeof(string) || types[0].IsEnum)
        {
            var entries = new JsonObject();
            written.Add(map, json = entries);
            foreach (DictionaryEntry entry in map)
                entries[entry.Key.ToString()!] = Write(entry.Value, types[1]);
        }
        else
        {
            var pairs = new JsonArray();
            written.Add(map, json = pairs);
            foreach (DictionaryEntry entry in map)
            {
                pairs.Add((JsonNode)new JsonObject { ["Key"] = Write(entry.Key, types[0]), ["Value"] = Write(entry.Value, types[1]) });
            }
        }

        return json;
    }

    private JsonArray WriteList(IList list)
    {
        var item = list.GetType() is { IsArray: true } array ? array.GetElementType()! : list.GetType().GetGenericArguments()[0];
        var json = new JsonArray();
        written.Add(list, json);
        foreach (object? value in list)
            json.Add(Write(value, item));
        return json;
    }

    private static JsonNode? WriteFloat(IFormattable value)
    {
        string text = value.ToString(null, CultureInfo.InvariantCulture);
        return JsonNode.Parse(text.AsSpan().ContainsAny(".eE") ? text : text + ".0");
    }
}
