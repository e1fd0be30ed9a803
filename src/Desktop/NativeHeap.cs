using System.Runtime.InteropServices;

namespace Brambello.Desktop;

internal static unsafe class NativeHeap
{
    private const int MapThreshold = -3, LargeBlock = 256 * 1024;

    /// <summary>
    /// Has glibc give each large block back to the system when it is freed. Left alone, it soon takes them from a heap that hardly ever shrinks,
    /// and without a graphics card every picture is such a block. Other systems have no such setting.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out nint setOption))
            ((delegate* unmanaged<int, int, int>)setOption)(MapThreshold, LargeBlock);
    }
}
