using Brambello.Game.State.Records;

namespace Brambello.Game.Events;

/// <summary>Reads and writes a record's lists. What is missing reads as 0 or as empty, and a write to it is dropped.</summary>
public static class EventDataExtensions
{
    public static long GetEventValue(this EventApiData? record, int list, int position) => record.ListAt(list)?.ElementAtOrDefault(position) ?? 0;

    /// <summary>For reading: in place of an empty list it returns a new one, which is not stored.</summary>
    public static List<long> GetEventFirstArryValueList(this EventApiData? record, int list) => record.ListAt(list) is { Count: > 0 } values ? values : [];

    /// <summary>For two lists that run side by side: the value at the position where the other list holds the key.</summary>
    public static long ValueByKey(this EventApiData? record, int keys, int values, long key) =>
        record.GetEventValue(values, record.GetEventFirstArryValueList(keys).IndexOf(key));

    public static int GetEventFirstArrayCount(this EventApiData? record, int list) => record.ListAt(list)?.Count ?? 0;

    public static void SetEventDataValue(this EventApiData? record, int list, int position, long value)
    {
        if (record.ListAt(list) is { } values && position >= 0 && position < values.Count)
            values[position] = value;
    }

    public static void Raise(this EventApiData? record, int list, int position, long by) =>
        record.SetEventDataValue(list, position, record.GetEventValue(list, position) + by);

    /// <summary>Sets every position of a list.</summary>
    public static void SetEventFirstArryValueList(this EventApiData? record, int list, long value)
    {
        for (int i = 0; i < record.GetEventFirstArrayCount(list); i++)
            record.SetEventDataValue(list, i, value);
    }

    /// <summary>Replaces a list, unless the record has none at all.</summary>
    public static void SetEventFirstArryValueList(this EventApiData? record, int list, List<long> values)
    {
        if (record is not { data.Count: > 0 })
            return;
        record.SetEventDetailedData(list + 1);
        record.data[list] = values;
    }

    public static void ClearEventFirstArryValueList(this EventApiData? record, int list) => record.ListAt(list)?.Clear();

    public static void AddEventDataValue(this EventApiData? record, int list, long value) => record.ListAt(list)?.Add(value);

    /// <summary>Appends empty lists until there are this many.</summary>
    public static void SetEventDetailedData(this EventApiData record, int count)
    {
        while (record.data.Count < count)
            record.data.Add([]);
    }

    private static List<long>? ListAt(this EventApiData? record, int list) => record?.data.ElementAtOrDefault(list);
}
