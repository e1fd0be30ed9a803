using System.Text.Json.Serialization;
using Brambello.Engine.Hosting;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Core;

/// <summary>The server environment that a build talks to.</summary>
public enum DomainType { Dev, Alpha, Beta, Qa, Production }

/// <summary>The settings that are built into the game, and the addresses that follow from the server's reply.</summary>
public sealed class GameConfiguration
{
    public const string Asset = "game_conf";

    private const int DefaultQuality = 2;

    private static readonly JsonRecords Records = new("", typeof(GameConfiguration));

    public DomainType mConnectDomainType = DomainType.Dev;

    /// <summary>Where Production and Beta ask for the server information; the others ask the development base.</summary>
    public string mProductionURL = "", mDevelopmentURL = "";

    public string mVideoURL = "";

    /// <summary>The game's page in a social network.</summary>
    public string mSocialURL = "";

    /// <summary>The game's key and id at the service that counts installs.</summary>
    public string mAttributionKey = "", mAttributionAppId = "";

    public bool mFpsLog = true;

    /// <summary>Frames a second; -1 leaves it to the screen.</summary>
    public int mFrameRate = -1;

    public bool mRunInBackground = true;
    public int mIndicatorSec = 3;

    /// <summary>One folder for each subtitle language, with commas between.</summary>
    public string mSubtitlesPath = "";

    public string mSubtitlesOpening = "";
    public string mGoogleStoreURL = "";

    /// <summary>The game's key at the ad network.</summary>
    public string mAdAppKey = "";

    /// <summary>The public key of the server's certificate in hexadecimal digits, for requests that trust no other. So far there are none.</summary>
    public string mCertPublicKey = "";

    [JsonIgnore] public string mServerInfoURL = "";
    [JsonIgnore] public DomainInfo? mDomainInfo;

    /// <summary>The base address of this version's content, empty until the server has named it.</summary>
    [JsonIgnore] public string mResource = "";

    /// <summary>Whether the store still reviews this version.</summary>
    [JsonIgnore] public bool mAppReview = true;

    /// <summary>Seconds that a request may take, or 0 for the game's own setting.</summary>
    [JsonIgnore] public int mWebRequestTimeOut;

    /// <summary>The environment that the build was made for.</summary>
    public static DomainType DomainType_Static => Load()?.mConnectDomainType ?? DomainType.Dev;

    /// <summary>Whether real players play it: only then does the game report what they do.</summary>
    public static bool IsProductionEnv => IsProduction(DomainType_Static);

    /// <summary>The web address of this environment's server.</summary>
    public string ServerURL => IsProduction(mConnectDomainType) ? mProductionURL : mDevelopmentURL;

    public string ServerInfoURL => $"{ServerURL}/{GetServerInfoDomainType()}";

    public string VideoURL => mVideoURL;

    public int IndicatorSec => mIndicatorSec;

    public string[] SubtitlesPath => mSubtitlesPath.Split(',');

    public string SubtitlesOpening => mSubtitlesOpening;

    public string GoogleStoreURL => mGoogleStoreURL;

    public bool FPSLog => mFpsLog;

    /// <summary>Reads the build's file; null when it is missing.</summary>
    public static GameConfiguration? Load() => FileUtils.LoadJsonResource<GameConfiguration>(Asset, Records);

    /// <summary>Reads the text of that file, where there is no run to load it.</summary>
    public static GameConfiguration? Parse(string json) => Records.Read<GameConfiguration>(json);

    public string GetServerInfoDomainType() => NameOf(mConnectDomainType);

    public static string NameOf(DomainType domain) => domain switch
    {
        DomainType.Alpha => "alpha",
        DomainType.Beta => "beta",
        DomainType.Qa => "qa",
        DomainType.Production => "production",
        _ => "develop",
    };

    public void Initialize()
    {
        var host = HostSettings.Instance;
        host.KeepsScreenOn = true;
        GameQualityInitialize();
        host.FrameRate = mFrameRate;
        host.RunsInBackground = mRunInBackground;
        mServerInfoURL = ServerInfoURL;
    }

    /// <summary>Without a graphics card the game starts at the lowest level, until the player chooses one.</summary>
    public void GameQualityInitialize()
    {
        var host = HostSettings.Instance;
        bool startsLow = host.DrawsInSoftware && !LocalPrefs.HasKey(LocalPrefs.PREFS_SETTING_QUALITY);
        host.Quality = startsLow ? 0 : LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_QUALITY, DefaultQuality);
    }

    /// <summary>Takes over the server's reply; returns false when that knows nothing of this version of the game.</summary>
    public bool SetDomainAndVesionCheck(DomainInfo? info)
    {
        mDomainInfo = info;
        string ours = AppInfo.Instance.Version.Trim();
        if (info?.versions.FirstOrDefault(row => !row.version.IsNullOrEmpty() && row.version.Trim() == ours) is not { } found)
            return false;

        mAppReview = found.isReview == 1;
        mResource = found.resource;
        return true;
    }

    /// <summary>Asks this server for the server information, whatever the environment.</summary>
    public void UseServer(string address)
    {
        mProductionURL = mDevelopmentURL = address;
        mServerInfoURL = ServerInfoURL;
    }

    public string GetPatchPlatformUrl() => mResource.IsNullOrEmpty() ? "" : Join(mResource, "aos/");

    public string GetPatchVersionUrl() => Join(GetPatchPlatformUrl(), "version.txt");

    public string GetAssetManifestUrl() => Join(GetPatchPlatformUrl(), "Android");

    /// <summary>Returns the address of a folder of downloads. Images come from one address for every environment.</summary>
    public string GetResourcePatchUrl(string path)
    {
        if (mDomainInfo is null || mResource.IsNullOrEmpty())
            return "";
        return path == "img" ? mProductionURL + "/repo_production/img/" : Join(mDomainInfo.resource, path + "/");
    }

    public string GetVideoUrl(string version) => Join(Join(GetResourcePatchUrl("video"), version), "version.txt");

    public string GetVersionTitle() => $"V{AppInfo.Instance.Version} ({mConnectDomainType.ToString().ToUpperInvariant()})";

    private static bool IsProduction(DomainType domain) => domain is DomainType.Production or DomainType.Beta;

    private static string Join(string start, string end) => start.Length == 0 || start.EndsWith('/') ? start + end : $"{start}/{end}";
}
