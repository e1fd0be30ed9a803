using System.Runtime.InteropServices;

namespace Brambello.Desktop;

/// <summary>The heap of the C library, where textures lie when there is no graphics card.</summary>
internal static unsafe class NativeHeap
{
    private const int MmapThreshold = -3;

    /// <summary>The pages of atlases are larger. A theme's own textures aren't, and come back too often to ask the system for fresh memory each time.</summary>
    private const int LargeBlock = 8 << 20;

    /// <summary>Gives large blocks back to the system when they are freed. Linux's usual C library learns to keep them; others lack this function.</summary>
    public static void ReturnLargeBlocks()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out nint library) && NativeLibrary.TryGetExport(library, "mallopt", out nint setOption))
            ((delegate* unmanaged<int, int, int>)setOption)(MmapThreshold, LargeBlock);
    }
}
