using Silk.NET.OpenGL;
using Texture = Brambello.Engine.Drawing.Texture;

namespace Brambello.Desktop.Drawing;

/// <summary>
/// Brings pictures to the graphics card when they are first drawn, and takes them off again once they are destroyed or released,
/// or the garbage collector finds that nobody uses them.
/// </summary>
internal sealed unsafe class TextureUploads(GL gl) : IDisposable
{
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
        texture.Handle = gl.CreatePicture(texture.Width, texture.Height, pixels);
        uploaded.Add((new(texture), texture.Handle));
        if (!texture.IsDynamic) gl.AddMipmaps(texture.Width, texture.Height, pixels);
    }

    private void Replace(Texture texture, byte* pixels)
    {
        gl.UsePicture(texture.Handle);
        var (first, end) = texture.ChangedRows;
        byte* rows = pixels + (long)first * texture.Width * 4;
        gl.TexSubImage2D(Pictures.Flat, level: 0, xoffset: 0, first, (uint)texture.Width, (uint)(end - first), PixelFormat.Rgba, PixelType.UnsignedByte, rows);
    }

    private void Free((WeakReference<Texture> Texture, uint Handle) upload)
    {
        gl.DeleteTexture(upload.Handle);
        if (upload.Texture.TryGetTarget(out var texture)) texture.Handle = 0;
    }
}
