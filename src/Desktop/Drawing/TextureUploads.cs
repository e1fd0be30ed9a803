using Raylib_cs;
using Texture = Brambello.Engine.Drawing.Texture;

namespace Brambello.Desktop.Drawing;

/// <summary>Brings pictures to the graphics card when they are first drawn, and takes them off again once they are destroyed.</summary>
internal sealed unsafe class TextureUploads : IDisposable
{
    private const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;

    private readonly List<Texture> uploaded = [];

    public static bool IsCurrent(Texture texture) => texture.Handle != 0 && texture.ChangedRows.First == texture.ChangedRows.End;

    public void Update(Texture texture)
    {
        if (!texture.Destroyed && !IsCurrent(texture)) Upload(texture);
    }

    public void FreeDestroyed()
    {
        for (int i = uploaded.Count - 1; i >= 0; i--)
        {
            if (!uploaded[i].Destroyed) continue;
            Free(uploaded[i]);
            uploaded.RemoveAt(i);
        }
    }

    public void Dispose() => uploaded.ForEach(Free);

    private void Upload(Texture texture)
    {
        texture.Read(pixels =>
        {
            fixed (byte* first = pixels)
                if (texture.Handle == 0) Create(texture, first);
                else Replace(texture, first);
        });
        texture.Uploaded();
    }

    private void Create(Texture texture, byte* pixels)
    {
        texture.Handle = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, Format, 1);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        uploaded.Add(texture);
    }

    private static void Replace(Texture texture, byte* pixels)
    {
        var (first, end) = texture.ChangedRows;
        Rlgl.UpdateTexture(texture.Handle, 0, first, texture.Width, end - first, Format, pixels + (long)first * texture.Width * 4);
    }

    private static void Free(Texture texture)
    {
        Rlgl.UnloadTexture(texture.Handle);
        texture.Handle = 0;
    }
}
