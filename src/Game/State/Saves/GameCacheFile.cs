using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Packing;
using MessagePack;

namespace Brambello.Game.State.Saves;

/// <summary>A save file: one object, written and read whole.</summary>
public abstract class GameCacheFile : IPacked
{
    /// <summary>Which state of the server this one follows from, 0 for none.</summary>
    public long syncId;

    /// <summary>The wait for the disk pays where a power cut must take nothing from the player.</summary>
    protected virtual bool SurvivesPowerCut => true;

    public abstract string GetFileName();

    public virtual void Pack(ref Packer p) => p.Value(ref syncId);

    public void SetSyncId(long id) => syncId = id;

    public bool IsAnsync(long sid) => sid != syncId;

    /// <summary>Holds nothing worth keeping.</summary>
    public virtual bool Invalide() => syncId <= 0;

    public virtual void Reset() => syncId = 0;

    /// <summary>Empties the object and removes its file.</summary>
    public void Delete()
    {
        Reset();
        try
        {
            SaveDisk.Instance.Delete(GetCachingPath(GetFileName()));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{GetFileName()} can't be removed: {e.Message}");
        }
    }

    /// <summary>Each device has a folder of its own.</summary>
    public static string GetCachingPath(string fileName) => ResourceUtils.ToCacheAssetsPath($"local/{SystemManager.DeviceID}/{fileName}");

    public static bool IsExistCache(string fileName) => File.Exists(GetCachingPath(fileName));

    /// <summary>Null when the file is missing or damaged; it is left as it is.</summary>
    public static T? ReadFile<T>(string fileName) where T : GameCacheFile, new()
    {
        string path = GetCachingPath(fileName);
        try
        {
            return File.Exists(path) ? Packer.Read<T>(File.ReadAllBytes(path)) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or MessagePackSerializationException)
        {
            Log.Warning($"{fileName} can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>False when it failed; the old file is as it was.</summary>
    public static bool WriteFile<T>(T file) where T : GameCacheFile => !TryWrite(file).IsEmpty;

    /// <summary>Writes the file, and gives back what was written: an object that shares nothing with the first.</summary>
    public static T? OverwriteFile<T>(T file) where T : GameCacheFile, new() =>
        TryWrite(file) is { IsEmpty: false } bytes ? Packer.Read<T>(bytes) : null;

    private static ReadOnlyMemory<byte> TryWrite<T>(T file) where T : GameCacheFile
    {
        try
        {
            return SaveDisk.Instance.Write(GetCachingPath(file.GetFileName()), file, file.SurvivesPowerCut);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or MessagePackSerializationException)
        {
            Log.Error($"{file.GetFileName()} can't be written: {e.Message}");
            CachingManager.Instance.OnWriteFailed(e.Message);
            return default;
        }
    }
}
