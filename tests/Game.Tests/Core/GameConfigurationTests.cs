using System.Text;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Version = Brambello.Game.Core.Version;

namespace Brambello.Game.Tests.Core;

public sealed class GameConfigurationTests : RunTest
{
    private readonly GameConfiguration conf = new() { mProductionURL = "https://live", mDevelopmentURL = "https://dev" };

    [Theory]
    [InlineData(DomainType.Dev, "https://dev/develop")]
    [InlineData(DomainType.Qa, "https://dev/qa")]
    [InlineData(DomainType.Beta, "https://live/beta")]
    [InlineData(DomainType.Production, "https://live/production")]
    public void Each_environment_asks_its_base(DomainType domain, string address)
    {
        conf.mConnectDomainType = domain;
        Assert.Equal(address, conf.ServerInfoURL);
    }

    [Fact]
    public void Addresses_come_from_the_row_of_this_version()
    {
        Run.Set(new AppInfo(" 1.2.3"));
        Assert.Equal(("", "", "version.txt"), (conf.GetResourcePatchUrl("video"), conf.GetPatchPlatformUrl(), conf.GetPatchVersionUrl()));

        var info = new DomainInfo { resource = "https://files", versions = [new Version { version = "1.2.4", resource = "no" }] };
        Assert.False(conf.SetDomainAndVesionCheck(info));
        info.versions = [new Version(), new Version { version = "1.2.3 ", resource = "https://content/" }];
        Assert.True(conf.SetDomainAndVesionCheck(info));
        Assert.False(conf.mAppReview);
        Assert.Equal("https://content/aos/version.txt", conf.GetPatchVersionUrl());
        Assert.Equal("https://content/aos/Android", conf.GetAssetManifestUrl());
        Assert.Equal("https://files/video/7/version.txt", conf.GetVideoUrl("7"));
        Assert.Equal("https://live/repo_production/img/", conf.GetResourcePatchUrl("img"));
    }

    [Fact]
    public void The_builds_file_decides()
    {
        Assert.False(GameConfiguration.IsProductionEnv);
        Run.Of<TextAssets>().BuiltIn = path => path == "game_conf" ? Encoding.UTF8.GetBytes("""{"mConnectDomainType": "Beta", "mFrameRate": 30}""") : null;
        Assert.True(GameConfiguration.IsProductionEnv);
        GameConfiguration.Load()!.Initialize();
        Assert.Equal((30, 2, true), (HostSettings.Instance.FrameRate, HostSettings.Instance.Quality, HostSettings.Instance.KeepsScreenOn));
        Assert.True(LocalPrefs.HasKey("PREFS_SETTING_QUALITY"));
    }

    [Theory]
    [InlineData(null, 0)]
    [InlineData(2, 2)]
    public void Without_a_graphics_card_the_quality_is_the_lowest_unless_the_player_chose_one(int? chosen, int quality)
    {
        HostSettings.Instance.DrawsInSoftware = true;
        if (chosen is { } level)
            LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_QUALITY, level);
        new GameConfiguration().GameQualityInitialize();
        Assert.Equal(quality, HostSettings.Instance.Quality);
    }

    [Fact]
    public void Paths_below_the_roots()
    {
        Run.Set(new FileRoots { Persistent = "/data/" });
        string data = Path.GetFullPath("/data").Replace('\\', '/'); // Windows puts a drive before it.
        Assert.Equal((data, data, data + "/local/a.json"),
            (ResourceUtils.ToCacheAssetsPath(""), ResourceUtils.ToCacheAssetsPath(null), ResourceUtils.ToCacheAssetsPath("local/a.json")));
        Assert.Equal("levels/10001.json", ResourceUtils.GetLevelDataPath("10001.json"));
    }
}
