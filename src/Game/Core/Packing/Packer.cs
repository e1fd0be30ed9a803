using System.Buffers;
using System.Text;
using MessagePack;

namespace Brambello.Game.Core.Packing;

/// <summary>
/// Writes and reads records as MessagePack. A member that a document lacks, or holds as nil, keeps what the record's constructor
/// gave it; one that the record doesn't know is skipped.
/// </summary>
public ref partial struct Packer
{
    private const string ClassMember = "_type";

    private enum Work { Counts, Writes, Reads }

    /// <summary>The map that is being read, and how far it has been read.</summary>
    private ref struct Members
    {
        public MessagePackReader Start;
        public int Count, Passed;
    }

    private readonly bool namesClasses;
    private Work work;
    private int counted;
    private bool hasFoundMember;
    private int listItemsLeft;
    private MessagePackWriter writer;
    private MessagePackReader reader;
    private Members members;

    private Packer(IBufferWriter<byte> output, bool namesClasses)
    {
        work = Work.Writes;
        writer = new(output);
        this.namesClasses = namesClasses;
    }

    private Packer(ReadOnlyMemory<byte> document, int mostListItems)
    {
        work = Work.Reads;
        listItemsLeft = mostListItems;
        reader = new(document);
    }

    /// <param name="namesClasses">Whether every record names its class as its first member: in saves it does, in messages it doesn't.</param>
    public static void Write<T>(T record, IBufferWriter<byte> output, bool namesClasses) where T : IPacked
    {
        var packer = new Packer(output, namesClasses);
        packer.WriteRecord(record);
        packer.writer.Flush();
    }

    /// <param name="needsMember">A document without any member that the record knows counts as damaged.</param>
    /// <param name="mostListItems">The limit for all lists together. An empty record takes a byte in the document, and a hundred in memory.</param>
    /// <exception cref="MessagePackSerializationException">The document is damaged, or holds more.</exception>
    public static T Read<T>(ReadOnlyMemory<byte> document, bool needsMember = false, int mostListItems = int.MaxValue) where T : IPacked, new()
    {
        try
        {
            var packer = new Packer(document, mostListItems);
            T? record = default;
            packer.ReadRecord(ref record);
            if (needsMember && !packer.hasFoundMember)
                throw new MessagePackSerializationException("The document holds nothing that is known.");
            return record ?? throw new MessagePackSerializationException("The document holds no record.");
        }
        catch (Exception e) when (e is EndOfStreamException or OverflowException or DecoderFallbackException)
        {
            throw new MessagePackSerializationException("The document is damaged.", e);
        }
    }

    /// <summary>Returns true when a value is to be written or read now.</summary>
    private bool Begins(string name)
    {
        switch (work)
        {
            case Work.Counts:
                counted++;
                return false;
            case Work.Writes:
                writer.Write(name);
                return true;
            default:
                return Find(name);
        }
    }

    /// <summary>Goes to a member's value. Members come in the order they were written in, so the first look nearly always finds it.</summary>
    private bool Find(string name)
    {
        var at = reader;
        int passed = members.Passed;
        for (int looked = 0; looked < members.Count; looked++)
        {
            if (passed == members.Count)
            {
                at = members.Start;
                passed = 0;
            }

            passed++;
            if (at.TryReadStringSpan(out var key) && Ascii.Equals(key, name))
            {
                reader = at;
                members.Passed = passed;
                hasFoundMember = true;
                return !reader.TryReadNil();
            }

            at.Skip();
        }

        return false;
    }

    /// <summary>Checks the length of a list before memory is allocated for it.</summary>
    private int Claim(int items)
    {
        if (items > listItemsLeft)
            throw new MessagePackSerializationException("The document holds too many list items.");
        listItemsLeft -= items;
        return items;
    }

    private void WriteRecord<T>(T? record) where T : IPacked?
    {
        if (record is null)
        {
            writer.WriteNil();
            return;
        }

        work = Work.Counts;
        counted = namesClasses ? 1 : 0;
        record.Pack(ref this);
        work = Work.Writes;
        writer.WriteMapHeader(counted);
        if (namesClasses)
        {
            writer.Write(ClassMember);
            writer.Write((typeof(T).IsValueType ? typeof(T) : record.GetType()).Name);
        }

        record.Pack(ref this);
    }

    private void ReadRecord<T>(ref T? record) where T : IPacked?, new()
    {
        if (reader.TryReadNil())
            return;

        var outer = members;
        OpenMembers();
        record ??= new T();
        record.Pack(ref this);
        SkipMembers();
        members = outer;
    }

    private void OpenMembers()
    {
        int count = reader.ReadMapHeader();
        members = new() { Start = reader, Count = count };
    }

    /// <summary>Goes to the end of the map.</summary>
    private void SkipMembers()
    {
        for (; members.Passed < members.Count; members.Passed++)
        {
            reader.Skip();
            reader.Skip();
        }
    }
}
