using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Texture = Brambello.Engine.Drawing.Texture;

namespace Brambello.Desktop.Drawing;

/// <summary>
/// Brings textures to the graphics card when they are first drawn, and takes them off again once they are destroyed or released,
/// or the garbage collector finds that nobody uses them. Beyond its budget it also takes off those that have not been drawn for the longest time.
/// </summary>
internal sealed unsafe class TextureUploads(GL gl) : IDisposable
{
    /// <summary>A texture that was drawn within so many frames stays, whatever the budget.</summary>
    private const int RecentFrames = 4;

    private record struct Entry(WeakReference<Texture> Texture, long Bytes, long LastFrame);

    private readonly Dictionary<uint, Entry> byHandle = [];
    private long frame, bytes;

    /// <summary>The bytes of pixels that may be uploaded, not counting the mipmaps.</summary>
    public long Budget { get; set; } = long.MaxValue;

    public static bool IsCurrent(Texture texture) => texture.Handle != 0 && texture.ChangedRows.First == texture.ChangedRows.End;

    public void Update(Texture texture)
    {
        if (!texture.Destroyed && !IsCurrent(texture))
            Upload(texture);
        ref var upload = ref CollectionsMarshal.GetValueRefOrNullRef(byHandle, texture.Handle);
        if (!Unsafe.IsNullRef(ref upload))
            upload.LastFrame = frame;
    }

    /// <summary>Runs once for each frame, before it is drawn.</summary>
    public void FreeUnused()
    {
        frame++;
        foreach (var (handle, upload) in byHandle)
            if (!upload.Texture.TryGetTarget(out var texture) || texture.Destroyed || texture.Released)
                Free(handle);
        MakeRoomFor(more: 0);
    }

    public void Dispose()
    {
        foreach (uint handle in byHandle.Keys)
            Free(handle);
    }

    private static long BytesOf(Texture texture) => (long)texture.Width * texture.Height * sizeof(uint);

    private void MakeRoomFor(long more)
    {
        while (bytes + more > Budget && LongestUnused() is { } handle)
            Free(handle);
    }

    private uint? LongestUnused()
    {
        (uint? Handle, long Frame) oldest = (null, frame - RecentFrames);
        foreach (var (handle, upload) in byHandle)
            if (upload.LastFrame < oldest.Frame)
                oldest = (handle, upload.LastFrame);
        return oldest.Handle;
    }

    private void Upload(Texture texture)
    {
        if (texture.Handle == 0)
            MakeRoomFor(BytesOf(texture));
        texture.Read(pixels =>
        {
            fixed (byte* first = pixels)
                if (texture.Handle == 0)
                    Create(texture, first);
                else
                    Replace(texture, first);
        });
        texture.Uploaded();
    }

    /// <summary>Textures get mipmaps: else they flicker when they move in a small window.</summary>
    private void Create(Texture texture, byte* pixels)
    {
        texture.Handle = gl.CreateTexture(texture.Width, texture.Height, pixels, texture.IsDynamic ? 0 : Mipmaps.Count(texture.Width, texture.Height));
        byHandle.Add(texture.Handle, new(new(texture), BytesOf(texture), frame));
        bytes += BytesOf(texture);
        if (!texture.IsDynamic)
            gl.AddMipmaps(texture.Width, texture.Height, pixels);
    }

    private void Replace(Texture texture, byte* pixels)
    {
        gl.BindTexture(texture.Handle);
        var (first, end) = texture.ChangedRows;
        byte* rows = pixels + (long)first * texture.Width * 4;
        gl.TexSubImage2D(
            FlatTextures.Flat, level: 0, xoffset: 0, first, (uint)texture.Width, (uint)(end - first), PixelFormat.Rgba, PixelType.UnsignedByte, rows);
    }

    private void Free(uint handle)
    {
        byHandle.Remove(handle, out var upload);
        bytes -= upload.Bytes;
        gl.DeleteTexture(handle);
        if (upload.Texture.TryGetTarget(out var texture))
            texture.Handle = 0;
    }
}
