using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Brambello.Game.Core.Packing;

// Plain classes don't name their members: all their public fields are.
public ref partial struct Packer
{
    /// <param name="classes">The classes that may occur in it.</param>
    public void Plain<T>(scoped ref T value, PackedClasses classes, [CallerArgumentExpression(nameof(value))] string name = "") where T : class
    {
        if (!Begins(name))
            return;

        if (work == Work.Writes)
            WritePlain(value, classes);
        else if (ReadPlain(typeof(T), classes) is T read)
            value = read;
    }

    private void WritePlain(object? value, PackedClasses classes)
    {
        switch (value)
        {
            case null: writer.WriteNil(); break;
            case bool flag: writer.Write(flag); break;
            case float number: writer.Write(number); break;
            case string text: writer.Write(text); break;
            case IDictionary map:
                writer.WriteMapHeader(map.Count);
                foreach (DictionaryEntry entry in map)
                {
                    writer.Write(Convert.ToInt64(entry.Key, CultureInfo.InvariantCulture));
                    WritePlain(entry.Value, classes);
                }

                break;
            case IList list:
                writer.WriteArrayHeader(list.Count);
                foreach (object? item in list)
                    WritePlain(item, classes);
                break;
            case IConvertible number: writer.Write(number.ToInt64(CultureInfo.InvariantCulture)); break;
            default:
                var fields = classes.FieldsOf(value.GetType());
                writer.WriteMapHeader(fields.Length + 1);
                writer.Write(ClassMember);
                writer.Write(value.GetType().Name);
                foreach (var field in fields)
                {
                    writer.Write(field.Name);
                    WritePlain(field.GetValue(value), classes);
                }

                break;
        }
    }

    private object? ReadPlain(Type type, PackedClasses classes)
    {
        if (reader.TryReadNil())
            return null;
        if (type == typeof(bool))
            return reader.ReadBoolean();
        if (type == typeof(float))
            return reader.ReadSingle();
        if (type == typeof(string))
            return reader.ReadString();
        if (type.IsEnum)
            return Enum.ToObject(type, reader.ReadInt64());
        if (type.IsPrimitive)
            return Convert.ChangeType(reader.ReadInt64(), type, CultureInfo.InvariantCulture);
        if (type.IsAssignableTo(typeof(IDictionary)))
            return ReadPlainMap(type, classes);
        if (type.IsAssignableTo(typeof(IList)))
            return ReadPlainList(type, classes);

        var outer = members;
        OpenMembers();
        object record = classes.Make(Find(ClassMember) ? reader.ReadString() : null, type);
        foreach (var field in classes.FieldsOf(record.GetType()))
            if (Find(field.Name))
                field.SetValue(record, ReadPlain(field.FieldType, classes));

        SkipMembers();
        members = outer;
        return record;
    }

    private IDictionary ReadPlainMap(Type type, PackedClasses classes)
    {
        var map = (IDictionary)Activator.CreateInstance(type)!;
        var (keyType, valueType) = (type.GenericTypeArguments[0], type.GenericTypeArguments[1]);
        for (int left = Claim(reader.ReadMapHeader()); left > 0; left--)
        {
            object key = ReadPlain(keyType, classes) ?? throw new OverflowException("A key is missing.");
            if (ReadPlain(valueType, classes) is { } value)
                map[key] = value;
        }

        return map;
    }

    private IList ReadPlainList(Type type, PackedClasses classes)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        for (int left = Claim(reader.ReadArrayHeader()); left > 0; left--)
            if (ReadPlain(type.GenericTypeArguments[0], classes) is { } item)
                list.Add(item);
        return list;
    }
}
