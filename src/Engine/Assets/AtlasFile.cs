using System.Runtime.InteropServices;
using System.Text;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Assets;

/// <summary>
/// An atlas as a file: its sprites, then the pixels of the page as a texture wants them.
/// The archive deflates it, which unpacks twice as fast as any image format.
/// </summary>
public static class AtlasFile
{
    public static void Write(Stream stream, Atlas atlas)
    {
        var sprites = new MemoryStream();
        using var writer = new BinaryWriter(sprites, Encoding.UTF8);
        writer.Write(atlas.Texture.Width);
        writer.Write(atlas.Texture.Height);
        writer.Write(atlas.Sprites.Count);
        foreach (var sprite in atlas.Sprites)
        {
            writer.Write(sprite.Name);
            writer.Write(sprite.X);
            writer.Write(sprite.Y);
            writer.Write(sprite.Width);
            writer.Write(sprite.Height);
            WriteSides(writer, sprite.Border);
            WriteSides(writer, sprite.Padding);
            writer.Write(sprite.PixelSize);
        }

        stream.Write(BitConverter.GetBytes((int)sprites.Length));
        sprites.WriteTo(stream);
        atlas.Texture.Read(stream.Write);
    }

    /// <summary>Reads the sprites now; the texture opens the file again whenever its pixels are wanted, and keeps none of them.</summary>
    public static Atlas Read(string name, Func<Stream> open)
    {
        using var reader = new BinaryReader(open(), Encoding.UTF8);
        int pixelsAt = sizeof(int) + reader.ReadInt32();
        var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
        var texture = new Texture(name, width, height, use => ReadPixels(open, pixelsAt, checked(width * height * 4), use));
        var sprites = new List<Sprite>();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            sprites.Add(new Sprite(reader.ReadString(), texture, reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32())
            {
                Border = ReadSides(reader),
                Padding = ReadSides(reader),
                PixelSize = reader.ReadSingle(),
            });
        }

        return new Atlas(name, texture, sprites);
    }

    /// <summary>A page is many megabytes and needed for an instant, so it stays out of the garbage collector's hands.</summary>
    private static unsafe void ReadPixels(Func<Stream> open, int start, int length, PixelReader use)
    {
        void* memory = NativeMemory.Alloc((nuint)length);
        try
        {
            var pixels = new Span<byte>(memory, length);
            using var stream = open();
            stream.ReadExactly(new byte[start]);
            stream.ReadExactly(pixels);
            use(pixels);
        }
        finally
        {
            NativeMemory.Free(memory);
        }
    }

    private static void WriteSides(BinaryWriter writer, Sides sides)
    {
        writer.Write((short)sides.Left);
        writer.Write((short)sides.Right);
        writer.Write((short)sides.Top);
        writer.Write((short)sides.Bottom);
    }

    private static Sides ReadSides(BinaryReader reader) => new(reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16());
}
