using Brambello.Game.Core;

namespace Brambello.Game.State.Saves;

/// <summary>Keeps a second copy of the game from the saves: each would overwrite what the other one wrote.</summary>
public static class SaveLock
{
    /// <summary>Takes the saves until the result is disposed of; the end of the process lets go as well.</summary>
    /// <exception cref="IOException">Another copy has them.</exception>
    public static IDisposable Take()
    {
        string path = ResourceUtils.ToCacheAssetsPath("local/lock");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (File.Exists(path))
        {
            throw new IOException("The game is running already.", e);
        }
    }
}
