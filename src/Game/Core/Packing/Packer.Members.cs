using System.Numerics;
using System.Runtime.CompilerServices;

namespace Brambello.Game.Core.Packing;

/// <summary>Writes or reads one item of a list or map.</summary>
public delegate void PackedItem<T>(ref Packer p, ref T? item);

// One operation for each kind of member.
public ref partial struct Packer
{
    public void Value(scoped ref bool value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name)) return;
        if (work == Work.Writes) writer.Write(value);
        else value = reader.ReadBoolean();
    }

    public void Value(scoped ref string value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name)) return;
        if (work == Work.Writes) writer.Write(value);
        else value = reader.ReadString()!;
    }

    public void Value(scoped ref Vector3 value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name)) return;
        if (work == Work.Writes) writer.WriteArrayHeader(3);
        else if (reader.ReadArrayHeader() != 3) throw new OverflowException(name);
        for (int i = 0; i < 3; i++)
            if (work == Work.Writes) writer.Write(value[i]);
            else value[i] = reader.ReadSingle();
    }

    public void Value<T>(scoped ref T value, [CallerArgumentExpression(nameof(value))] string name = "") where T : struct, IBinaryInteger<T>
    {
        if (Begins(name)) Number(ref this, ref value);
    }

    /// <summary>A member of an enumeration, as its number.</summary>
    public void Choice<T>(scoped ref T value, [CallerArgumentExpression(nameof(value))] string name = "") where T : struct, Enum
    {
        if (!Begins(name)) return;
        if (work == Work.Writes) writer.Write(Unsafe.BitCast<T, int>(value));
        else value = Unsafe.BitCast<int, T>(reader.ReadInt32());
    }

    public void Record<T>(scoped ref T value, [CallerArgumentExpression(nameof(value))] string name = "") where T : IPacked?, new()
    {
        if (Begins(name)) Record(ref this, ref value!);
    }

    public void Numbers<T>(scoped ref List<T> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : struct, IBinaryInteger<T> =>
        List(ref list, Number, name);

    /// <summary>Lists of numbers in a list. A missing one is read as empty: its place means something.</summary>
    public void Rows<T>(scoped ref List<List<T>> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : struct, IBinaryInteger<T> =>
        List(ref list, Row, name);

    public void Records<T>(scoped ref List<T> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : IPacked, new() =>
        List(ref list, Record, name);

    public void Records<K, T>(scoped ref Dictionary<K, T> map, [CallerArgumentExpression(nameof(map))] string name = "")
        where K : unmanaged where T : IPacked, new() => Map(ref map, Record, name);

    public void List<T>(scoped ref List<T> list, PackedItem<T> item, [CallerArgumentExpression(nameof(list))] string name = "")
    {
        if (Begins(name)) Items(ref list, item);
    }

    /// <param name="map">Its keys are whole numbers or members of an enumeration.</param>
    public void Map<K, T>(scoped ref Dictionary<K, T> map, PackedItem<T> item, [CallerArgumentExpression(nameof(map))] string name = "") where K : unmanaged
    {
        if (Begins(name)) Entries(ref map, item);
    }

    // What lists and maps can hold; they can hold lists and maps as well.

    public static void Number<T>(ref Packer p, scoped ref T value) where T : struct, IBinaryInteger<T>
    {
        if (p.work == Work.Writes) p.writer.Write(long.CreateChecked(value));
        else value = T.CreateChecked(p.reader.ReadInt64());
    }

    public static void Record<T>(ref Packer p, scoped ref T? value) where T : IPacked?, new()
    {
        if (p.work == Work.Writes) p.WriteRecord(value);
        else p.ReadRecord(ref value);
    }

    public void Items<T>(scoped ref List<T> list, PackedItem<T> item)
    {
        if (work == Work.Reads)
        {
            if (reader.TryReadNil()) return;
            int count = reader.ReadArrayHeader();
            list = new(count);
            for (int i = 0; i < count; i++)
            {
                T? value = default;
                item(ref this, ref value);
                if (value is not null) list.Add(value);
            }
            return;
        }
        if (list is null)
        {
            writer.WriteNil();
            return;
        }
        writer.WriteArrayHeader(list.Count);
        foreach (var known in list)
        {
            var value = known;
            item(ref this, ref value);
        }
    }

    public void Entries<K, T>(scoped ref Dictionary<K, T> map, PackedItem<T> item) where K : unmanaged
    {
        if (work == Work.Reads)
        {
            if (reader.TryReadNil()) return;
            int count = reader.ReadMapHeader();
            map = new(count);
            for (int i = 0; i < count; i++)
            {
                long key = reader.ReadInt64();
                T? value = default;
                item(ref this, ref value);
                if (value is not null) map[ToKey<K>(key)] = value;
            }
            return;
        }
        if (map is null)
        {
            writer.WriteNil();
            return;
        }
        writer.WriteMapHeader(map.Count);
        foreach (var (key, known) in map)
        {
            writer.Write(Unsafe.SizeOf<K>() == sizeof(long) ? Unsafe.BitCast<K, long>(key) : Unsafe.BitCast<K, int>(key));
            var value = known;
            item(ref this, ref value);
        }
    }

    private static void Row<T>(ref Packer p, scoped ref List<T>? row) where T : struct, IBinaryInteger<T>
    {
        row ??= [];
        p.Items(ref row, Number);
    }

    private static K ToKey<K>(long key) where K : unmanaged =>
        Unsafe.SizeOf<K>() == sizeof(long) ? Unsafe.BitCast<long, K>(key) : Unsafe.BitCast<int, K>(checked((int)key));
}
