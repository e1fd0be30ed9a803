using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Account;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Account;

public sealed class PushManagerTests : ContentWindowTest
{
    private readonly SetClock clock = new();

    public PushManagerTests()
    {
        Run.Set<TimeProvider>(clock);
        BuiltIn["game_conf"] = """{"mConnectDomainType": "Production"}""";
        Push.Initialize();
    }

    private static PushManager Push => PushManager.Instance;

    private static Notifications Device => PlatformServices.Instance.Notifications;

    [Fact]
    public void Topics_follow_the_language_and_the_switch()
    {
        Speak(LanguageType.German);
        Assert.Equal(["production_lang_de", "production_lang_universal", "tavo_aos"], Device.Topics.Order());
        Speak(LanguageType.Korean);
        Assert.Equal(["production_lang_kr", "tavo_aos"], Device.Topics.Order());

        Push.IsManage = false;
        Speak(LanguageType.English);
        Assert.Empty(Device.Topics);
        Push.IsManage = true;
        Assert.Equal((3, false, false), (Device.Topics.Count, Push.IsNight, Push.IsHeartFull));
    }

    [Theory]
    [InlineData("GB", true, 23, true)]
    [InlineData("KR", true, 23, false)]
    [InlineData("GB", false, 23, false)]
    [InlineData("KR", false, 20, true)]
    public void Full_hearts_wake_only_who_allowed_it(string country, bool night, int hour, bool isPlanned)
    {
        LoadTables();
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, country);
        (clock.Now, Push.IsNight) = (hour * 3600, night);
        var rules = GameTableManager.Instance.ContentsConf!;
        CachingManager.Instance.Hearts.UpdateHeart(rules.heartMax - 1);
        CachingManager.Instance.Hearts.UpdateHeartRT(clock.Now);

        SceneWorld.Pause(true);
        Assert.Equal(isPlanned ? rules.heartRegen : null, Device.Planned.GetValueOrDefault(1)?.Delay.TotalSeconds);
        SceneWorld.Pause(false);
        Assert.Empty(Device.Planned);
    }

    [Theory]
    [InlineData(true, 21, 0)]
    [InlineData(false, 21, 13)]
    [InlineData(false, 7, 3)]
    public void A_reminder_of_the_night_waits_for_the_morning(bool night, int hour, int hoursLater)
    {
        LoadTables();
        (clock.Now, Push.IsNight) = (hour * 3600, night);
        Push.OnFocusOut();
        Assert.Equal(new TimeSpan(GameTableManager.Instance.GetReturnGiftTables()[0].day, hoursLater, 0, 0), Device.Planned[10].Delay);
    }

    [Fact]
    public void Without_tables_nothing_is_planned()
    {
        SceneWorld.Quit();
        Assert.Empty(Device.Planned);
        Assert.Empty(Errors);
    }

    private static void LoadTables()
    {
        AssetBundleManager.Instance.LoadFileAssetBundle("tables");
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }
    }

    private static void Speak(LanguageType language)
    {
        LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);
        UIEvent.Invoke<EventLangueChange>();
    }
}
