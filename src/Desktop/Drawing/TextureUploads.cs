using Raylib_cs;
using Texture = Brambello.Engine.Drawing.Texture;

namespace Brambello.Desktop.Drawing;

/// <summary>
/// Brings pictures to the graphics card when they are first drawn, and takes them off again once they are destroyed or released,
/// or the garbage collector finds that nobody uses them.
/// </summary>
internal sealed unsafe class TextureUploads : IDisposable
{
    private const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;

    private readonly List<(WeakReference<Texture> Texture, uint Handle)> uploaded = [];

    public static bool IsCurrent(Texture texture) => texture.Handle != 0 && texture.ChangedRows.First == texture.ChangedRows.End;

    public void Update(Texture texture)
    {
        if (!texture.Destroyed && !IsCurrent(texture)) Upload(texture);
    }

    public void FreeUnused()
    {
        for (int i = uploaded.Count - 1; i >= 0; i--)
        {
            if (uploaded[i].Texture.TryGetTarget(out var texture) && !texture.Destroyed && !texture.Released) continue;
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

    /// <summary>Pictures get smaller versions of themselves: else they flicker when they move in a small window.</summary>
    private void Create(Texture texture, byte* pixels)
    {
        texture.Handle = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, Format, 1);
        int levels;
        Rlgl.GenTextureMipmaps(texture.Handle, texture.Width, texture.Height, Format, &levels);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        uploaded.Add((new(texture), texture.Handle));
    }

    /// <summary>One that changes does without smaller versions.</summary>
    private static void Replace(Texture texture, byte* pixels)
    {
        Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        var (first, end) = texture.ChangedRows;
        Rlgl.UpdateTexture(texture.Handle, 0, first, texture.Width, end - first, Format, pixels + (long)first * texture.Width * 4);
    }

    private static void Free((WeakReference<Texture> Texture, uint Handle) upload)
    {
        Rlgl.UnloadTexture(upload.Handle);
        if (upload.Texture.TryGetTarget(out var texture)) texture.Handle = 0;
    }
}
