using System.Security.Cryptography;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

public sealed class DesktopDevice : IDevice
{
    private const int IdLength = 32;

    public string Id => field ??= LoadId(Run.Of<FileRoots>().Persistent + "/device");

    public string? AdvertisingId => null;

    public long DiskSize => Disk.TotalSize;

    public long DiskFree => Disk.AvailableFreeSpace;

    public long Memory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    public long ReservedMemory => GC.GetGCMemoryInfo().TotalCommittedBytes;

    public long FreeReservedMemory => Math.Max(0, ReservedMemory - GC.GetTotalMemory(forceFullCollection: false));

    /// <summary>Nobody here can tell.</summary>
    public string GraphicsName => "";

    /// <inheritdoc cref="GraphicsName"/>
    public long GraphicsMemory => 0;

    public bool IsLowSpecification => false;

    private static DriveInfo Disk => new(Run.Of<FileRoots>().Persistent);

    private static string LoadId(string path)
    {
        if (File.Exists(path))
        {
            string kept = File.ReadAllText(path).Trim();
            if (kept.Length == IdLength && kept.All(char.IsAsciiHexDigit)) return kept;
            Log.Warning("The device id is damaged; a new one takes its place.");
        }
        string id = RandomNumberGenerator.GetHexString(IdLength, lowercase: true);
        AtomicFile.WriteText(path, id);
        return id;
    }
}
