using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Assets;

/// <summary>Where an archive or clip is taken from.</summary>
public enum AssetCacheType : byte
{
    /// <summary>The content server.</summary>
    CDN,
    /// <summary>What came with the game.</summary>
    Built,
    /// <summary>What was downloaded before.</summary>
    Caching,
}

/// <summary>One archive or clip in a manifest.</summary>
public sealed class BundleHash
{
    public string name = "";
    public string hashCode = "";
    public uint version;

    /// <summary>Bytes to download.</summary>
    public ulong size;

    public AssetCacheType cache;

    /// <summary>Whether the file is there and needs no download.</summary>
    public bool loaded;
}

/// <summary>All archives or all clips of one state of the content. Tables take over its entries themselves, no copies.</summary>
public sealed class BundleManifest
{
    public string mBundleVersion = "";
    public int mBundleCount;
    public ulong mBundleVolume;

    /// <summary>Where the files came from, for the next start without a server.</summary>
    public string mDownloadUrl = "";

    public List<BundleHash> mBuildHash = [];

    /// <summary>
    /// Reads a manifest; returns null when the text is none. Names become file names here, so entries with a name that leads elsewhere are left out.
    /// </summary>
    public static BundleManifest? Read(ReadOnlySpan<byte> json)
    {
        try
        {
            // Some editors begin a text with a byte order mark, which the parser refuses.
            if (JsonSerializer.Deserialize(json.TrimStart(Encoding.UTF8.Preamble), ManifestJson.Default.BundleManifest) is not { } manifest)
                return null;

            int refused = manifest.mBuildHash.RemoveAll(static entry =>
                entry is null || !FileRoots.IsPlainName(entry.name) || !ContentHash.IsHash(entry.hashCode));
            if (refused > 0)
                Log.Warning($"The manifest of {manifest.mBundleVersion} names {refused} files that can't be.");
            return manifest;
        }
        catch (JsonException e)
        {
            Log.Warning($"A manifest can't be read: {e.Message}");
            return null;
        }
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, ManifestJson.Default.BundleManifest);

    /// <summary>Returns the version as one number: 1.2.3 is 1002003000, and 1.2.3.4 is 1002003004.</summary>
    public ulong ToVersionCode()
    {
        string[] parts = mBundleVersion.Split('.');
        if (parts.Length < 3)
            return 0;
        uint fourth = parts.Length > 3 ? parts[3].ToUint() : 0;
        return $"{parts[0].ToUint():D3}{parts[1].ToUint():D3}{parts[2].ToUint():D3}{fourth:D3}".ToULong();
    }

    public bool IsExpiration(ulong newCode) => ToVersionCode() < newCode;

    /// <summary>Puts new and changed entries into the table.</summary>
    public void ChecksumHash(IDictionary<string, BundleHash> table)
    {
        foreach (var entry in mBuildHash)
            if (!table.TryGetValue(entry.name, out var present) || present.hashCode != entry.hashCode)
                table[entry.name] = entry;
    }

    /// <summary>Puts downloaded entries in the place of equal ones in the table.</summary>
    public void ChangeCacheHash(IDictionary<string, BundleHash> table)
    {
        foreach (var entry in mBuildHash)
            if (entry.loaded && table.TryGetValue(entry.name, out var present) && present.hashCode == entry.hashCode)
                table[entry.name] = entry;
    }

    /// <summary>Puts new entries and those of a higher version into the table.</summary>
    public void ChecksumVersion(IDictionary<string, BundleHash> table)
    {
        foreach (var entry in mBuildHash)
            if (!table.TryGetValue(entry.name, out var present) || present.version < entry.version)
                table[entry.name] = entry;
    }

    /// <summary>Makes an entry refer to this manifest's file of the same name. Returns false when there is none.</summary>
    public bool CopyBundleHashFromName(BundleHash target)
    {
        if (mBuildHash.Find(entry => entry.name == target.name) is not { } found)
            return false;

        target.cache = found.cache;
        target.version = found.version;
        target.size = found.size;
        target.loaded = found.loaded;
        return true;
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(BundleManifest))]
internal sealed partial class ManifestJson : JsonSerializerContext;
