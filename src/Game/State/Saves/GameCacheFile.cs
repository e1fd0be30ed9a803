using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Packing;
using MessagePack;

namespace Brambello.Game.State.Saves;

/// <summary>A save file: one object, written and read whole.</summary>
public abstract class GameCacheFile : IPacked
{
    private const string Earlier = ".earlier";

    /// <summary>The file on the disk is an earlier form of this object. It isn't where a new account or a download takes its place.</summary>
    private bool isOnDisk;

    /// <summary>Which state of the server this one follows from, 0 for none.</summary>
    public long syncId;

    /// <summary>The wait for the disk pays where a power cut must take nothing from the player.</summary>
    protected virtual bool SurvivesPowerCut => true;

    /// <summary>The file before the last write is kept, and stands in for one that is damaged or gone.</summary>
    protected virtual bool KeepsEarlier => false;

    public abstract string GetFileName();

    public virtual void Pack(ref Packer p) => p.Value(ref syncId);

    public void SetSyncId(long id) => syncId = id;

    public bool IsAnsync(long sid) => sid != syncId;

    /// <summary>Whether the file holds nothing worth keeping.</summary>
    public virtual bool Invalide() => syncId <= 0;

    public virtual void Reset() => syncId = 0;

    /// <summary>Empties the object and removes its file.</summary>
    public void Delete()
    {
        Reset();
        if (KeepsEarlier)
            TryDelete(GetFileName() + Earlier);
        TryDelete(GetFileName());
    }

    /// <summary>Removes all damaged and half-written files: whose they were can't be told.</summary>
    internal static void DeleteLeftovers()
    {
        string folder = GetCachingPath("");
        if (!Directory.Exists(folder))
            return;

        foreach (string pattern in (string[])["*.damaged*", "*.new"])
            foreach (string path in Directory.GetFiles(folder, pattern))
                TryDelete(Path.GetFileName(path));
    }

    internal static void TryDelete(string fileName)
    {
        try
        {
            SaveDisk.Instance.Delete(GetCachingPath(fileName));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{fileName} can't be removed: {e.Message}");
        }
    }

    /// <summary>Each device has a folder of its own.</summary>
    public static string GetCachingPath(string fileName) => ResourceUtils.ToCacheAssetsPath($"{FileRoots.Saves}/{SystemManager.DeviceID}/{fileName}");

    public static bool IsExistCache(string fileName) => File.Exists(GetCachingPath(fileName));

    /// <summary>Null when the file is missing, or damaged: it is then set aside.</summary>
    /// <exception cref="IOException">The disk doesn't hand it out. It may be healthy, so the game ends before anything is written over it.</exception>
    public static T? ReadFile<T>(string fileName) where T : GameCacheFile, new()
    {
        string path = GetCachingPath(fileName);
        try
        {
            return ReadOrSetAside<T>(path) ?? ReadOrSetAside<T>(path + Earlier);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            string reason = $"The saved game can't be read, and was left as it is: {e.Message}";
            HostSettings.Instance.Fail(reason);
            throw new IOException(reason, e);
        }
    }

    /// <summary>False when it failed; the old file is as it was.</summary>
    public static bool WriteFile<T>(T file) where T : GameCacheFile => !TryWrite(file).IsEmpty;

    /// <summary>Writes the file, and gives back what was written: an object that shares nothing with the first.</summary>
    public static T? OverwriteFile<T>(T file) where T : GameCacheFile, new() => TryWrite(file) is { IsEmpty: false } bytes ? Unpack<T>(bytes) : null;

    /// <summary>Null when the file is missing or can't be read. Nothing follows from that.</summary>
    internal static T? Peek<T>(string fileName) where T : GameCacheFile, new()
    {
        try
        {
            if (SaveDisk.Instance.Read(GetCachingPath(fileName)) is not { } bytes)
                return null;
            Checksum.Verify(bytes);
            return Unpack<T>(bytes);
        }
        catch (Exception e) when (IsFileFailure(e))
        {
            return null;
        }
    }

    /// <summary>Writes the object under another name; false when it failed.</summary>
    protected static bool WriteCopy<T>(T file, string name) where T : GameCacheFile
    {
        try
        {
            SaveDisk.Instance.Write(GetCachingPath(name), file, survivesPowerCut: true, keptAs: null);
            Log.Info($"{file.GetFileName()} is about to be replaced, and is kept as {name}.");
            return true;
        }
        catch (Exception e) when (IsFileFailure(e))
        {
            ReportWriteFailure(file, e);
            return false;
        }
    }

    private static T? ReadOrSetAside<T>(string path) where T : GameCacheFile, new()
    {
        if (SaveDisk.Instance.Read(path) is not { } bytes)
            return null;

        try
        {
            Checksum.Verify(bytes);
            return Unpack<T>(bytes);
        }
        catch (MessagePackSerializationException e)
        {
            Log.Warning($"{Path.GetFileName(path)} is set aside: {e.Message}");
            SaveDisk.SetAside(path);
            return null;
        }
    }

    private static T Unpack<T>(ReadOnlyMemory<byte> bytes) where T : GameCacheFile, new()
    {
        var file = Packer.Read<T>(bytes, needsMember: true);
        file.isOnDisk = true;
        return file;
    }

    private static ReadOnlyMemory<byte> TryWrite<T>(T file) where T : GameCacheFile
    {
        try
        {
            string path = GetCachingPath(file.GetFileName());
            if (file is { KeepsEarlier: true, isOnDisk: false })
                SaveDisk.Instance.Delete(path + Earlier);

            string? keptAs = file is { KeepsEarlier: true, isOnDisk: true } ? path + Earlier : null;
            var bytes = SaveDisk.Instance.Write(path, file, file.SurvivesPowerCut, keptAs);
            file.isOnDisk = true;
            return bytes;
        }
        catch (Exception e) when (IsFileFailure(e))
        {
            ReportWriteFailure(file, e);
            return default;
        }
    }

    private static bool IsFileFailure(Exception e) => e is IOException or UnauthorizedAccessException or MessagePackSerializationException;

    private static void ReportWriteFailure(GameCacheFile file, Exception e)
    {
        Log.Error($"{file.GetFileName()} can't be written: {e.Message}");
        CachingManager.Instance.OnWriteFailed(e.Message);
    }
}
