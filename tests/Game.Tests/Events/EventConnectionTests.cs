using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Events.Florist;
using Brambello.Game.Flow;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Online;

namespace Brambello.Game.Tests.Events;

/// <summary>An event of the server's own calendar, between the device and the server.</summary>
public sealed class EventConnectionTests : OnlineTest
{
    /// <summary>21 January 2026, in the florist's week.</summary>
    private const long Wednesday = 1_768_989_600;
    private const int DailyGold = 1;

    private readonly TestGame game;
    private readonly long id, gold;
    private readonly UIEventFloristPopup popup;

    public EventConnectionTests()
    {
        Clock.Now = Wednesday;
        game = NewPlayer();
        _ = GameSceneManager.Instance;
        Store.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
        CheckAsTheLobbyDoes();
        (id, gold) = (Store.Events.IsOpenedEvent(LimitedEvent.FLORIST), Store.Purse.GetGoldCount());
        Record.data[FloristEvent.Flowers] = [25];
        Store.Events.Keep(Record);
        game.Upload();
        EventWindows.CreateEventUI<UIEventFloristPopup>(LimitedEvent.FLORIST);
        game.Seconds(0.4);
        popup = Shown<UIEventFloristPopup>()!;
    }

    private EventApiData Record => Store.Events.GetEventData(id)!;

    private (long GoldGained, long Flowers) Holdings => (Store.Purse.GetGoldCount() - gold, FloristEvent.FlowersOf(Record));

    [Fact]
    public void A_purchase_comes_back_from_the_server_and_its_event_still_runs()
    {
        popup.OnReceiveItem(DailyGold);
        game.Upload();

        game.DeleteSaves();
        game.Start().LogIn();
        CheckAsTheLobbyDoes();

        Assert.Equal(id, Store.Events.IsOpenedEvent(LimitedEvent.FLORIST));
        Assert.Equal((100, 15), Holdings);
        Assert.Equal([[DailyGold], [1]], Record.data[2..]);
    }

    [Fact]
    public void A_popup_that_outlasts_the_connection_charges_for_what_it_pays_and_the_server_learns_of_it()
    {
        Server.IsDown = true;
        game.Link.Cut();
        game.Until(static () => Store.Events.IsOpenedEvent(LimitedEvent.FLORIST) == 0);
        for (int taps = 0; taps < 3; taps++) popup.OnReceiveItem(DailyGold);
        game.Frame();
        Assert.Equal((200, 5), Holdings);

        Server.IsDown = false;
        game.Start().LogIn();
        game.Upload();

        var copy = Server.Core.States.Find(game.Key)!;
        Assert.Equal((200, 5), Holdings);
        Assert.Equal(Holdings, (copy.gold.gold - gold, FloristEvent.FlowersOf(copy.evt.events.Single(record => record.eventId == id))));
    }

    private static void CheckAsTheLobbyDoes()
    {
        TimeManager.Instance.SetServerTimeDayExpireTime();
        Store.Events.CheckWhenDue();
    }
}
