/*
 * Fills every public field of each record type in the game's assembly with a value unlike its
 * default, sends the record through Packer and back, and lists the fields that changed. Filled
 * builds the object tree by reflection, RoundTrip writes and reads it, and Compare walks both
 * trees together. A field that Pack skips keeps its default on reading, so it shows up only
 * because the sent value differs.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.Tests.Core.Packing;

/// <summary>Finds the public field that a record's <c>Pack</c> has forgotten. One that is left out on purpose is marked [NonSerialized].</summary>
public sealed class EveryRecordTests : RunTest
{
    /// <summary>
    /// Ends the filling of types that contain themselves: below this depth a field keeps the value
    /// its constructor gave it.
    /// </summary>
    private const int Deepest = 6;

    private int lastNumber;

    [Fact]
    public void Every_field_of_every_record_comes_back()
    {
        // CanMake also keeps out types that would break the new() constraint of RoundTrip, on
        // which MakeGenericMethod would throw.
        var records = typeof(IPacked).Assembly.GetTypes().Where(static type => type.IsAssignableTo(typeof(IPacked)) && CanMake(type)).ToList();
        var roundTrip = typeof(EveryRecordTests).GetMethod(nameof(RoundTrip), BindingFlags.NonPublic | BindingFlags.Static)!;
        var lost = new SortedSet<string>();
        foreach (var type in records)
        {
            // The record stays boxed as object, so that SetValue changes this very copy even when
            // the type is a struct.
            object record = Filled(type, old: null, depth: 0)!;
            Compare(record, roundTrip.MakeGenericMethod(type).Invoke(null, [record]), type.Name, lost);
        }

        // Without this the test would pass if the search found no records at all.
        Assert.NotEmpty(records);
        Assert.True(lost.Count == 0, $"Lost on the way: {string.Join(", ", lost)}");
    }

    private static T RoundTrip<T>(T record) where T : IPacked, new()
    {
        var bytes = new ArrayBufferWriter<byte>();
        Packer.Write(record, bytes, namesClasses: true);
        return Packer.Read<T>(bytes.WrittenMemory);
    }

    private static bool CanMake(Type type) =>
        type is { IsAbstract: false, ContainsGenericParameters: false } && (type.IsValueType || type.GetConstructor([]) is not null);

    private static IEnumerable<FieldInfo> FieldsOf(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(static field => !field.IsDefined(typeof(NonSerializedAttribute)));

    /// <summary>Returns a value that differs from the old one.</summary>
    private object? Filled(Type type, object? old, int depth)
    {
        if (type == typeof(bool))
            return old is not true;
        if (type == typeof(string))
            return $"text {NextNumber(old)}";
        if (type == typeof(Vector3))
            return new Vector3(1, 2, NextNumber(old));
        // An enum with a single value has nothing different to offer and keeps the old one.
        if (type.IsEnum)
            return Enum.GetValues(type).Cast<object>().LastOrDefault(value => !value.Equals(old)) ?? old;
        if (type.IsPrimitive)
            return Convert.ChangeType(NextNumber(old), type, CultureInfo.InvariantCulture);
        if (depth > Deepest || !CanMake(type))
            return old;

        object made = Activator.CreateInstance(type)!;
        if (made is IDictionary or IList)
        {
            // The last type argument is the item of a list and the value of a dictionary. When no
            // item can be made the collection stays empty, since a null would prove nothing.
            if (Filled(type.GenericTypeArguments[^1], old: null, depth + 1) is not { } item)
                return made;

            (made as IList)?.Add(item);
            (made as IDictionary)?.Add(Filled(type.GenericTypeArguments[0], old: null, depth + 1)!, item);
            return made;
        }

        foreach (var field in FieldsOf(type))
            field.SetValue(made, Filled(field.FieldType, field.GetValue(made), depth + 1));
        return made;
    }

    /// <summary>Returns a number that differs from the old one, and is small enough for a byte.</summary>
    private int NextNumber(object? old)
    {
        // Runs from 1 to 120 and then starts again at 1. Comparing as text lets an int be held
        // against an old value of another number type: with an old 5L, 5 is passed over for 6.
        do
            lastNumber = lastNumber % 120 + 1;
        while ($"{lastNumber}" == $"{old}");
        return lastNumber;
    }

    private static void Compare(object? sent, object? read, string field, SortedSet<string> lost)
    {
        // Numbers, strings and enums are IConvertible and are compared whole, as is a null on
        // either side; the rest is taken apart below. A missing key or list item reads as null and
        // so counts as lost.
        if (sent is null || read is null || sent is IConvertible or Vector3)
        {
            if (!Equals(sent, read))
                lost.Add(field);
        }
        else if (sent is IDictionary map)
        {
            foreach (DictionaryEntry entry in map)
                Compare(entry.Value, ((IDictionary)read)[entry.Key], field, lost);
        }
        else if (sent is IList list)
        {
            for (int i = 0; i < list.Count; i++)
                Compare(list[i], ((IList)read).Cast<object>().ElementAtOrDefault(i), field, lost);
        }
        else
        {
            foreach (var member in FieldsOf(sent.GetType()))
                Compare(member.GetValue(sent), member.GetValue(read), $"{member.DeclaringType!.Name}.{member.Name}", lost);
        }
    }
}
