using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.Streak;
using Brambello.Game.Flow;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;
using static Brambello.Game.Events.LimitedEvent;

namespace Brambello.Game.Tests.Events;

/// <summary>Every kind of event, in its week of the server's own calendar, between the device and the server.</summary>
public sealed class EventConnectionTests : OnlineTest
{
    private readonly TestGame game;
    private EventMasterData row = null!;

    public EventConnectionTests() => game = NewPlayer();

    /// <summary>All but the booster, which has nothing to claim.</summary>
    public static TheoryData<LimitedEvent> PayingKinds => [.. LiveEvent.All.Select(static rules => rules.Kind).Where(static kind => kind != BOOSTER)];

    private static long Wealth => GameTableManager.Instance.FindTable<ItemTable>()!.Sum(static item => Store.Items.GetItemCount(item.index));

    private static int Payments => Store.LogsCache.commons.Count(static entry => entry.subType == (short)LogSubType.EVENT_REWARD);

    private EventApiData Record => Store.Events.GetEventData(row.id)!;

    [Theory]
    [MemberData(nameof(PayingKinds))]
    public void A_claim_pays_once_outlasts_a_kill_and_comes_back_from_the_server(LimitedEvent kind)
    {
        var popup = OpenWithOneClaim(kind);
        string earned = Text(Record);
        TapTwice(popup);
        var claimed = (Wealth, Text(Record));
        Assert.Equal(1, Payments);
        Assert.NotEqual(earned, Text(Record));

        Restart();
        Assert.Equal(claimed, (Wealth, Text(Record)));
        MoveToNewDevice();
        Assert.Equal(claimed, (Wealth, Text(Record)));
        Assert.Equal(row.id, Store.Events.IsOpenedEvent(kind));
    }

    [Theory]
    [MemberData(nameof(PayingKinds))]
    public void A_popup_that_outlasts_the_connection_charges_for_what_it_pays_or_says_that_it_refuses(LimitedEvent kind)
    {
        bool refuses = kind is RUN or WAFFLE or NIGHTSHIFT;
        var popup = OpenWithOneClaim(kind);
        string earned = Text(Record);
        Server.IsDown = true;
        game.Link.Cut();
        game.Until(() => Store.Events.IsOpenedEvent(kind) == 0);

        EventClaim.Tap(popup);
        if (refuses)
            Assert.NotNull(Shown<UIWindowToast>());
        TapTwice(popup);
        Assert.Equal((refuses ? 0 : 1, refuses), (Payments, Text(Record) == earned));

        var offline = (Wealth, Text(Record));
        Server.IsDown = false;
        Restart();
        MoveToNewDevice();
        Assert.Equal(offline, (Wealth, Text(Record)));
    }

    [Theory]
    [MemberData(nameof(PayingKinds))]
    public void A_popup_that_outlasts_its_event_pays_and_takes_nothing(LimitedEvent kind)
    {
        var popup = OpenWithOneClaim(kind);
        string earned = Text(Record);
        Clock.Now = row.end;
        CheckAsTheLobbyDoes();
        TapTwice(popup);
        Assert.Equal((0, earned), (Payments, Text(Record)));
    }

    [Theory]
    [InlineData(BOMB, 1)]
    [InlineData(RUN, 1)]
    [InlineData(WAFFLE, 1)]
    [InlineData(BINGO, 0)]
    [InlineData(TREASURE, 0)]
    [InlineData(NIGHTSHIFT, 0)]
    [InlineData(CAPSULE, 0)]
    public void The_first_tap_after_midnight_pays_only_what_outlasts_the_day(LimitedEvent kind, int payments)
    {
        var popup = OpenWithOneClaim(kind);
        Clock.Now += Day;
        CheckAsTheLobbyDoes();
        EventClaim.Tap(popup);
        Assert.Equal(payments, Payments);
    }

    [Fact]
    public void The_boosters_step_comes_back_from_the_server()
    {
        EnterWeekOf(BOOSTER);
        BoosterEvent.SetBoosterEventData(2);
        Store.Events.Keep(Record);
        MoveToNewDevice();
        Assert.Equal(2, Record.last);
    }

    [Fact]
    public void Ads_that_were_used_up_do_not_count_against_the_state_that_replaces_theirs()
    {
        EnterWeekOf(CAPSULE);
        int perDay = AdManager.Instance.GetAdRecord(AdApiType.EVENT_CAPSULE)!.RemainCount;
        for (int ads = 0; ads < perDay; ads++)
            AdManager.Instance.Deduction(AdApiType.EVENT_CAPSULE);
        Assert.Equal(0, AdManager.Instance.GetAdRecord(AdApiType.EVENT_CAPSULE)!.RemainCount);

        Store.BeginAnew();
        Store.Events.CheckWhenDue();
        Assert.Equal(perDay, AdManager.Instance.GetAdRecord(AdApiType.EVENT_CAPSULE)!.RemainCount);
    }

    private static string Text(EventApiData record) => $"{record.last}: {string.Join(" | ", record.data.Select(static list => string.Join(' ', list)))}";

    /// <summary>The wake event is in no week, and gets a row of the test's own.</summary>
    private void EnterWeekOf(LimitedEvent kind)
    {
        row = Store.GameCache.eventCache.eventMasterDatas.Find(scheduled => scheduled.name == kind.ToString())
            ?? new() { id = 9, name = kind.ToString(), widget = 1, begin = Clock.Now, end = Clock.Now + 7 * Day };
        Clock.Now = row.end - Day - Day / 2;
        Restart();
        Store.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
    }

    private UIEventBasePopup OpenWithOneClaim(LimitedEvent kind)
    {
        EnterWeekOf(kind);
        EventClaim.Earn(kind, Record, row);
        Store.Events.Keep(Record);
        game.Upload();
        LiveEvent.Of(kind)!.Open();
        game.Seconds(0.4);
        return game.SceneWorld.Find<UIEventBasePopup>()!;
    }

    /// <summary>Plays on until an ad and the longest draw are over.</summary>
    private void TapTwice(UIEventBasePopup popup)
    {
        EventClaim.Tap(popup);
        EventClaim.Tap(popup);
        game.Seconds(0.5);
        Clock.Now += 30;
        game.Seconds(3);
    }

    private void Restart()
    {
        game.Start().LogIn();
        // The game has no scenes here, but messages need their manager.
        _ = GameSceneManager.Instance;
        if (row.name == nameof(WAKE))
            Store.Events.SetEventMasterData([row]);
        CheckAsTheLobbyDoes();
    }

    private void MoveToNewDevice()
    {
        game.Upload();
        game.DeleteSaves();
        Restart();
    }

    private static void CheckAsTheLobbyDoes()
    {
        TimeManager.Instance.SetServerTimeDayExpireTime();
        Store.Events.CheckSoon();
        Store.Events.CheckWhenDue();
    }
}
