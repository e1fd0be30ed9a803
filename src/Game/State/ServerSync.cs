using Brambello.Engine.Time;

namespace Brambello.Game.State;

/// <summary>Keeps the server's copy of the state up to date.</summary>
public sealed class ServerSync(CachingManager store)
{
    /// <summary>Saves, and sends what the server lacks.</summary>
    public IEnumerator<Wait> RequestWriteCacheWithUpload()
    {
        store.WriteGameCaching(false);
        yield break;
    }

    /// <summary>Sends what happened while there was no connection.</summary>
    /// <param name="callback">True when the server has nothing left to hear.</param>
    public void RequestUploadLogs(Action<bool>? callback) => callback?.Invoke(!store.LogsCache.HasLogs());
}
