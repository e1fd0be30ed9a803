namespace Brambello.Engine.Drawing;

/// <summary>Takes the pixels of a texture: rows from the top, premultiplied RGBA, four bytes a pixel.</summary>
public delegate void PixelReader(ReadOnlySpan<byte> pixels);

/// <summary>An image for the graphics card. It keeps no decoded pixels: the window reads them when it uploads the texture.</summary>
public sealed class Texture(string name, int width, int height, Action<PixelReader> read)
{
    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Its pixels are going to change, so mipmaps of it would be made in vain.</summary>
    public bool IsDynamic { get; init; }

    /// <summary>The rows that changed since the last upload; all of them at first.</summary>
    public (int First, int End) ChangedRows { get; private set; } = (0, height);

    /// <summary>The window's own number for the uploaded texture, 0 for none.</summary>
    public uint Handle { get; set; }

    public bool Destroyed { get; private set; }
    public bool Released { get; private set; }

    /// <summary>Hands out the pixels, unless the texture was destroyed.</summary>
    public void Read(PixelReader use)
    {
        if (!Destroyed)
            read(use);
    }

    public void Touch(int firstRow, int endRow) => ChangedRows = ChangedRows.First == ChangedRows.End
        ? (firstRow, endRow)
        : (Math.Min(ChangedRows.First, firstRow), Math.Max(ChangedRows.End, endRow));

    public void Uploaded() => (ChangedRows, Released) = ((0, 0), false);

    /// <summary>Asks the window to free the uploaded texture. It is uploaded anew when it is next drawn.</summary>
    public void Release() => (ChangedRows, Released) = ((0, Height), true);

    public void Destroy() => Destroyed = true;
}
