using Brambello.Engine.Files;
using Brambello.Engine.Platform;
using Brambello.Game.Core;

namespace Brambello.Game.State.Saves;

/// <summary>Keeps a second copy of the game from the saves: each would overwrite what the other one wrote.</summary>
public static class SaveLock
{
    /// <summary>Takes the saves until the result is disposed of; the end of the process lets go as well.</summary>
    /// <exception cref="IOException">Another copy has them, or their folder takes nothing. The message is meant for the player.</exception>
    public static IDisposable Take()
    {
        string path = ResourceUtils.ToCacheAssetsPath($"{FileRoots.Saves}/lock");
        FileStream? file = null;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

            // The first start makes the id that names the saves' folder. It fails here, where the player can still be told.
            _ = PlatformServices.Instance.Device.Id;
            return file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            throw new IOException(IsLocked(e) ? "The game is running already." : $"The game can't use its data folder: {e.Message}", e);
        }
    }

    private static bool IsLocked(Exception e)
    {
        const int WouldBlockOnLinux = 11, WouldBlockOnMac = 35, SharingViolationOnWindows = unchecked((int)0x80070020);
        return e.HResult is WouldBlockOnLinux or WouldBlockOnMac or SharingViolationOnWindows;
    }
}
