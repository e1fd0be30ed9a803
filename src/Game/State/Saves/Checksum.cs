using System.Buffers;
using System.Buffers.Binary;
using System.Numerics;
using MessagePack;

namespace Brambello.Game.State.Saves;

/// <summary>The bytes that follow a save's document. Without them a turned bit would load as a healthy state with other values.</summary>
public static class Checksum
{
    public const int Length = 1 + sizeof(uint);

    /// <summary>No value begins with this byte, so a damaged document can't take the checksum for a part of itself.</summary>
    private const byte Mark = MessagePackCode.NeverUsed;

    public static void Append(ArrayBufferWriter<byte> document) => document.Write(Of(document.WrittenSpan));

    /// <summary>A file that ends with its document is from before checksums, and passes.</summary>
    /// <exception cref="MessagePackSerializationException">The file is damaged.</exception>
    public static void Verify(byte[] file)
    {
        int end = EndOfDocument(file);
        if (end < file.Length && !file.AsSpan(end).SequenceEqual(Of(file.AsSpan(0, end))))
            throw new MessagePackSerializationException("The checksum is wrong.");
    }

    private static byte[] Of(ReadOnlySpan<byte> document)
    {
        uint sum = uint.MaxValue;
        foreach (byte value in document)
            sum = BitOperations.Crc32C(sum, value);
        byte[] bytes = new byte[Length];
        bytes[0] = Mark;
        BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(1), sum);
        return bytes;
    }

    private static int EndOfDocument(byte[] file)
    {
        try
        {
            var reader = new MessagePackReader(file);
            reader.Skip();
            return (int)reader.Consumed;
        }
        catch (Exception e) when (e is EndOfStreamException or OverflowException)
        {
            throw new MessagePackSerializationException("The document is damaged.", e);
        }
    }
}
