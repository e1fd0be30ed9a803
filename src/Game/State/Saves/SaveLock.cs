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
        FileStream? file = null;
        try
        {
            file = FileLock.TryTake(ResourceUtils.ToCacheAssetsPath($"{FileRoots.Saves}/lock"));

            // The first start makes the id that names the saves' folder. It fails here, where the player can still be told.
            if (file is not null)
                _ = PlatformServices.Instance.Device.Id;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            throw new IOException($"The game can't use its data folder: {e.Message}", e);
        }

        return file ?? throw new IOException("The game is running already.");
    }
}
