using System.Security.Cryptography;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

public sealed class DesktopDevice : IDevice
{
    private const int IdLength = 32;

    public string Id => field ??= LoadId(Run.Of<FileRoots>().Persistent);

    public string? AdvertisingId => null;

    public long DiskSize => Disk?.TotalSize ?? 0;

    /// <summary>Where nobody can tell, there is room enough.</summary>
    public long DiskFree => Disk?.AvailableFreeSpace ?? long.MaxValue;

    public long Memory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    public long ReservedMemory => GC.GetGCMemoryInfo().TotalCommittedBytes;

    public long FreeReservedMemory => Math.Max(0, ReservedMemory - GC.GetTotalMemory(forceFullCollection: false));

    /// <summary>The window sets it; without one it is empty.</summary>
    public string GraphicsName { get; set; } = "";

    /// <summary>OpenGL has no common way to ask for it.</summary>
    public long GraphicsMemory => 0;

    public bool IsLowSpecification => false;

    /// <summary>Null for a folder like "//server/share", which has no drive that Windows could ask.</summary>
    private static DriveInfo? Disk => Run.Of<FileRoots>().Persistent is var folder and not ['/', '/', ..] ? new(folder) : null;

    private static string LoadId(string folder)
    {
        string path = folder + "/device";
        string? id = FindIdOfSaves(folder);
        if (File.Exists(path))
        {
            string kept = File.ReadAllText(path).Trim();
            if (IsId(kept) && (id is null || id == kept))
                return kept;
            Log.Warning("The device id is damaged.");
        }

        id ??= RandomNumberGenerator.GetHexString(IdLength, lowercase: true);
        AtomicFile.WriteText(path, id);
        return id;
    }

    /// <summary>The saves' folder is named after the id, so an id that was lost or has changed is still there when there is only one.</summary>
    private static string? FindIdOfSaves(string folder)
    {
        var saves = new DirectoryInfo($"{folder}/{FileRoots.Saves}");
        if (!saves.Exists)
            return null;
        string[] ids = [.. saves.EnumerateDirectories().Select(static device => device.Name).Where(IsId)];
        return ids is [var only] ? only : null;
    }

    private static bool IsId(string text) => text.Length == IdLength && text.All(char.IsAsciiHexDigit);
}
