using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;

namespace Brambello.Game.Assets;

/// <summary>Which archives and clips there should be: the package's, those of earlier patches and the server's, brought together.</summary>
public sealed partial class AssetBundleManager
{
    private const string
        ManifestName = "version.txt",
        CachedAssets = "assetcached.txt",
        CachedVideos = "videocached.txt",
        CACHE_FOLDER = "caches";

    private readonly ArchiveCache mArchiveCache = new();

    /// <summary>Every archive and every clip by name.</summary>
    private readonly OrderedDictionary<string, BundleHash> mAssetBundleHashs = [], mVideoBundleHashs = [];

    private BundleManifest? mBuiltAssetsManifest, mBuiltVideoManifest;

    /// <summary>The version of the archives in use.</summary>
    public string CachedAssetsVersion { get; private set; } = "0";

    public ulong CachedAssetsVerCode { get; private set; }

    /// <summary>The address from which archives are downloaded.</summary>
    public string CachedDownloadUrl { get; private set; } = "";

    private static GameConfiguration? Configuration => Run.Get<GameConfiguration>();

    private static string VideoPath(string name) => ResourceUtils.ToCacheAssetsPath($"{ResourceUtils.VIDEO_DIR}/{name}");

    private IEnumerator<Wait> LoadAssetsManifest()
    {
        mBuiltAssetsManifest = LoadManifestFromFile(ResourceUtils.BUILT_ASSETS_DIR);
        if (mBuiltAssetsManifest is { } built)
            UseVersion(built);

        var cached = LoadAssetManifestFromCache();
        BundleManifest? server = null;
        yield return Wait.For(DownloadAssetsManifest(Configuration?.GetPatchVersionUrl(), manifest => server = manifest));
        LogManager.SendOnce("A50_CheckAWS");

        if (server is not null && CacheFolder(server.mBundleVersion) is not null)
        {
            CachedDownloadUrl = Configuration!.GetPatchPlatformUrl();
            foreach (var entry in server.mBuildHash)
                (entry.cache, entry.loaded) = (AssetCacheType.CDN, false);
            WriteAssetCachedManifest(CachedAssets, CachedDownloadUrl, server);
            UseVersion(server);
            if (cached?.mBundleVersion == server.mBundleVersion)
                cached.ChangeCacheHash(mAssetBundleHashs);
        }
        else if (cached is not null)
        {
            CachedDownloadUrl = cached.mDownloadUrl;
            UseVersion(cached);
        }
    }

    private IEnumerator<Wait> LoadVideoManifest()
    {
        mBuiltVideoManifest = LoadManifestFromFile(ResourceUtils.BUILT_VIDEO_DIR);
        mBuiltVideoManifest?.ChecksumVersion(mVideoBundleHashs);
        LoadVideoManifestFromCache(mBuiltVideoManifest?.ToVersionCode() ?? 0)?.ChecksumVersion(mVideoBundleHashs);
        BundleManifest? server = null;
        string? address = Configuration?.GetVideoUrl(mBuiltVideoManifest?.mBundleVersion ?? "");
        yield return Wait.For(DownloadAssetsManifest(address, manifest => server = manifest));
        if (server is null)
            yield break;

        foreach (var entry in server.mBuildHash)
            (entry.cache, entry.loaded) = (AssetCacheType.CDN, false);
        WriteAssetCachedManifest(CachedVideos, Configuration!.GetResourcePatchUrl(ResourceUtils.VIDEO_DIR), server);
        server.ChecksumVersion(mVideoBundleHashs);
    }

    private void UseVersion(BundleManifest manifest)
    {
        CachedAssetsVersion = manifest.mBundleVersion;
        CachedAssetsVerCode = manifest.ToVersionCode();
        manifest.ChecksumHash(mAssetBundleHashs);
    }

    /// <summary>Reads the manifest of what came with the game: all of it is there.</summary>
    private static BundleManifest? LoadManifestFromFile(string folder)
    {
        var manifest = ReadManifest(ResourceUtils.ToStreamingAssetsPath($"{folder}/{ManifestName}"));
        manifest?.mBuildHash.ForEach(static entry => (entry.cache, entry.loaded) = (AssetCacheType.Built, true));
        return manifest;
    }

    /// <summary>Reads the archive manifest of the last patch; returns null when the game itself is newer.</summary>
    private BundleManifest? LoadAssetManifestFromCache()
    {
        string file = ResourceUtils.ToCacheAssetsPath(CachedAssets);
        if (ReadManifest(file) is not { } manifest)
            return null;

        if (manifest.IsExpiration(CachedAssetsVerCode))
        {
            ClearAssetCache(manifest.mBundleVersion);
            TryOnDisk(() => File.Delete(file));
            AddAssetCache(CachedAssetsVersion);
            return null;
        }

        AddAssetCache(manifest.mBundleVersion);
        foreach (var entry in manifest.mBuildHash)
            SetCached(entry, mArchiveCache.Has(entry.name, entry.hashCode));
        return manifest;
    }

    private static BundleManifest? LoadVideoManifestFromCache(ulong versionCode)
    {
        string file = ResourceUtils.ToCacheAssetsPath(CachedVideos);
        if (ReadManifest(file) is not { } manifest)
            return null;

        if (manifest.IsExpiration(versionCode))
        {
            TryOnDisk(() => DeleteVideoCache(file));
            return null;
        }

        foreach (var entry in manifest.mBuildHash)
            SetCached(entry, HasClip(entry));
        return manifest;
    }

    private static bool HasClip(BundleHash entry)
    {
        string file = VideoPath(entry.name);
        string hash = "";
        return File.Exists(file) && TryOnDisk(() => hash = ContentHash.Of(File.ReadAllBytes(file))) && hash.IsLowerEquals(entry.hashCode);
    }

    private static void SetCached(BundleHash entry, bool isThere) =>
        (entry.cache, entry.loaded) = (isThere ? AssetCacheType.Caching : AssetCacheType.CDN, isThere);

    private static BundleManifest? ReadManifest(string file)
    {
        byte[] text = [];
        return File.Exists(file) && TryOnDisk(() => text = File.ReadAllBytes(file)) ? BundleManifest.Read(text) : null;
    }

    private static void WriteAssetCachedManifest(string name, string url, BundleManifest manifest)
    {
        manifest.mDownloadUrl = url;
        TryOnDisk(() => AtomicFile.WriteBytes(ResourceUtils.ToCacheAssetsPath(name), manifest.Write()));
    }

    /// <summary>Keeps the archives of a version in a folder of their own, where downloads go from now on.</summary>
    private void AddAssetCache(string version)
    {
        if (CacheFolder(version) is { } folder)
            TryOnDisk(() => mArchiveCache.Use(folder));
    }

    /// <summary>Deletes the archives of a version. Returns false when there are none, or one is open.</summary>
    private bool ClearAssetCache(string version) => CacheFolder(version) is { } folder && mArchiveCache.Delete(folder);

    /// <summary>Returns the folder for a version's archives, or null for a version that would lead to another folder.</summary>
    private static string? CacheFolder(string version)
    {
        if (FileRoots.IsPlainName(version))
            return ResourceUtils.ToCacheAssetsPath($"{CACHE_FOLDER}/{version}");
        Log.Warning($"There can't be a content version \"{version}\".");
        return null;
    }

    /// <summary>Keeps a downloaded clip. Returns false when it can't be written.</summary>
    private static bool AddVideoCache(BundleHash entry, byte[] data)
    {
        if (!TryOnDisk(() => AtomicFile.WriteBytes(VideoPath(entry.name), data)))
            return false;
        SetCached(entry, isThere: true);
        return true;
    }

    /// <summary>Deletes all downloaded clips and their manifest.</summary>
    private static void DeleteVideoCache(string manifestFile)
    {
        File.Delete(manifestFile);
        string folder = ResourceUtils.ToCacheAssetsPath(ResourceUtils.VIDEO_DIR);
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder))
            File.Delete(file);
    }

    /// <summary>A patch goes on without what a full or protected disk refuses.</summary>
    private static bool TryOnDisk(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
            return false;
        }
    }

    /// <summary>Returns the address from which a clip can be played, empty when it isn't there.</summary>
    public string GetVideoURLFromCache(string fileName) => mVideoBundleHashs.GetValueOrDefault(fileName) switch
    {
        { loaded: true, cache: AssetCacheType.Caching } => VideoPath(fileName),
        { loaded: true, cache: AssetCacheType.Built } => ResourceUtils.ToStreamingAssetsPath($"{ResourceUtils.BUILT_VIDEO_DIR}/{fileName}"),
        _ => "",
    };
}
