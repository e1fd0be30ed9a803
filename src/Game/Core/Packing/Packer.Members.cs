using System.Numerics;
using System.Runtime.CompilerServices;

namespace Brambello.Game.Core.Packing;

// One operation for each kind of member.
public ref partial struct Packer
{
    /// <summary>Writes or reads one item of a list.</summary>
    private delegate void ListItem<T>(ref Packer p, ref T? item);

    public void Value(scoped ref bool value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes)
            writer.Write(value);
        else
            value = reader.ReadBoolean();
    }

    public void Value(scoped ref string value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes)
            writer.Write(value);
        else
            value = reader.ReadString()!;
    }

    /// <summary>A text that may be missing.</summary>
    public void TextOrNil(scoped ref string? value, [CallerArgumentExpression(nameof(value))] string name = "") => Value(ref value!, name);

    public void Value(scoped ref Vector3 value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes)
            writer.WriteArrayHeader(3);
        else if (reader.ReadArrayHeader() != 3)
            throw new OverflowException(name);

        for (int i = 0; i < 3; i++)
            if (work == Work.Writes)
                writer.Write(value[i]);
            else
                value[i] = reader.ReadSingle();
    }

    public void Value<T>(scoped ref T value, [CallerArgumentExpression(nameof(value))] string name = "") where T : struct, IBinaryInteger<T>
    {
        if (Begins(name))
            Number(ref this, ref value);
    }

    public void Record<T>(scoped ref T value, [CallerArgumentExpression(nameof(value))] string name = "") where T : IPacked?, new()
    {
        if (Begins(name))
            Record(ref this, ref value!);
    }

    public void Numbers<T>(scoped ref List<T> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : struct, IBinaryInteger<T>
    {
        if (Begins(name))
            Items(ref list, Number);
    }

    public void Texts(scoped ref List<string> list, [CallerArgumentExpression(nameof(list))] string name = "")
    {
        if (Begins(name))
            Items(ref list, Text);
    }

    /// <summary>A list of lists of numbers. A missing inner list is read as an empty one, so that the others keep their index.</summary>
    public void Rows<T>(scoped ref List<List<T>> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : struct, IBinaryInteger<T>
    {
        if (Begins(name))
            Items(ref list, Row);
    }

    public void Records<T>(scoped ref List<T> list, [CallerArgumentExpression(nameof(list))] string name = "") where T : IPacked, new()
    {
        if (Begins(name))
            Items(ref list, Record);
    }

    /// <summary>A list that may be missing, which means something else than an empty one.</summary>
    public void RecordsOrNil<T>(scoped ref List<T>? list, [CallerArgumentExpression(nameof(list))] string name = "") where T : IPacked, new()
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes && list is null)
            writer.WriteNil();
        else
            Items(ref list!, Record);
    }

    public void Records<K, T>(scoped ref Dictionary<K, T> map, [CallerArgumentExpression(nameof(map))] string name = "")
        where K : struct, IBinaryInteger<K> where T : IPacked, new()
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes)
        {
            writer.WriteMapHeader(map.Count);
            foreach (var (key, record) in map)
            {
                writer.Write(long.CreateChecked(key));
                WriteRecord(record);
            }

            return;
        }

        int count = Claim(reader.ReadMapHeader());
        map = new(count);
        for (int i = 0; i < count; i++)
        {
            var key = K.CreateChecked(reader.ReadInt64());
            T? record = default;
            ReadRecord(ref record);
            if (record is not null)
                map[key] = record;
        }
    }

    private void Items<T>(scoped ref List<T> list, ListItem<T> item)
    {
        if (work == Work.Writes)
        {
            writer.WriteArrayHeader(list.Count);
            foreach (var known in list)
            {
                var value = known;
                item(ref this, ref value);
            }

            return;
        }

        if (reader.TryReadNil())
            return;

        int count = Claim(reader.ReadArrayHeader());
        list = new(count);
        for (int i = 0; i < count; i++)
        {
            T? value = default;
            item(ref this, ref value);
            if (value is not null)
                list.Add(value);
        }
    }

    private static void Number<T>(ref Packer p, scoped ref T value) where T : struct, IBinaryInteger<T>
    {
        if (p.work == Work.Writes)
            p.writer.Write(long.CreateChecked(value));
        else
            value = T.CreateChecked(p.reader.ReadInt64());
    }

    private static void Text(ref Packer p, scoped ref string? value)
    {
        if (p.work == Work.Writes)
            p.writer.Write(value);
        else
            value = p.reader.ReadString();
    }

    private static void Record<T>(ref Packer p, scoped ref T? value) where T : IPacked?, new()
    {
        if (p.work == Work.Writes)
            p.WriteRecord(value);
        else
            p.ReadRecord(ref value);
    }

    private static void Row<T>(ref Packer p, scoped ref List<T>? row) where T : struct, IBinaryInteger<T>
    {
        row ??= [];
        p.Items(ref row, Number);
    }
}
