using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.State.Saves;

namespace Brambello.Game.Tests.Core;

public sealed class DeviceTests : RunTest
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public DeviceTests() => Run.Set(new FileRoots { Persistent = folder });

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void The_device_id_is_made_once_and_kept()
    {
        Assert.Equal("", SystemManager.DeviceID);
        SystemManager.Instance.Initialize();
        string id = SystemManager.DeviceID;
        Assert.Matches("^[0-9a-f]{32}$", id);
        Assert.Equal(id, new DesktopDevice().Id);
        Assert.True(SystemManager.Instance.GetFreeSpace() > 0);
    }

    [Fact]
    public void A_damaged_device_id_is_taken_from_the_saves()
    {
        string id = new DesktopDevice().Id;
        Directory.CreateDirectory($"{folder}/local/{id}");
        foreach (string damaged in (string[])[id[..9], (id[0] == '0' ? '1' : '0') + id[1..]])
        {
            File.WriteAllText($"{folder}/device", damaged);
            Assert.Equal(id, new DesktopDevice().Id);
        }
    }

    [Fact]
    public void A_data_folder_that_takes_nothing_is_not_called_a_running_game()
    {
        Directory.CreateDirectory($"{folder}/device.new");
        Assert.StartsWith("The game can't use its data folder", Assert.Throws<IOException>(SaveLock.Take).Message);
        Directory.Delete($"{folder}/device.new");
        using (SaveLock.Take())
            Assert.Equal("The game is running already.", Assert.Throws<IOException>(SaveLock.Take).Message);
    }

    [Theory]
    [InlineData("ko-KR", LanguageType.Korean, "kr")]
    [InlineData("zh-Hant-TW", LanguageType.ChineseTraditional, "tw")]
    [InlineData("zh-Hans-CN", LanguageType.ChineseSimplified, "cn")]
    [InlineData("zh", LanguageType.ChineseTraditional, "tw")]
    [InlineData("pt-BR", LanguageType.Portuguese, "pt")]
    [InlineData("sv-SE", LanguageType.English, "en")]
    public void The_devices_language_holds_until_the_player_chooses(string device, LanguageType language, string code)
    {
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Language, device);
        var manager = LocailManager.Instance;
        manager.Initialize();
        Assert.Equal((language, code, LanguageType.Unknown), (manager.GetLanguageCode(), manager.GetCountryCode(), manager.GetPrefsLanguageType()));

        manager.ChangeLanguage(LanguageType.Japanese, isSetPrefs: true);
        var next = new LocailManager();
        next.Initialize();
        Assert.Equal("jp", next.GetCountryCode());
    }

    [Fact]
    public void A_scripts_country_is_the_same_everywhere_unless_the_settings_name_one()
    {
        PlatformServices.Instance.Locale = new DesktopLocale { FixedCountry = "US" };
        Assert.Equal("US", LocalNotification.GetNativeCountry());
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, "KR");
        Assert.Equal("KR", LocalNotification.GetNativeCountry());
    }

    [Fact]
    public void The_offset_is_that_of_the_chosen_zone()
    {
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.TimeZone, "Asia/Kolkata");
        Assert.Equal(("Asia/Kolkata", 19800), (LocalNotification.GetNativeTimeZone(), LocalNotification.GetNativeTimeZoneGMT()));
        LocalPrefs.SetIntFromKey(DesktopLocale.Keys.UtcOffset, -32400);
        Assert.Equal(-32400, LocalNotification.GetNativeTimeZoneGMT());
    }
}
