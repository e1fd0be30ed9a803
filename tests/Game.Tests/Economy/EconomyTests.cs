using System.Text.Json;
using Brambello.Game.Events;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sync;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Economy;

/// <summary>
/// The automatic player lives through the whole game, day by day. Any change to a stage or a table gives it another life, so the bounds are
/// wide enough for good and bad luck. <c>docs/economy.md</c> tells what they stand for.
/// </summary>
public sealed class EconomyTests(ITestOutputHelper output) : OnlineTest
{
    private const int FourWeeks = 28, EndOfMonth = 31;

    /// <summary>Between these days the regular player reaches the last level of a month's pass.</summary>
    private const int EarliestFullPass = 13, LatestFullPass = 18;

    /// <summary>Missions and events give the regular player about as much medicine as the animals need.</summary>
    private const int MostMedicineBought = 10;

    /// <summary>A Monday on which a month and a week of events begin.</summary>
    private static readonly DateTimeOffset FirstDay = new(2027, 3, 1, 0, 0, 0, TimeSpan.Zero);

    private static readonly JsonSerializerOptions AllFields = new() { IncludeFields = true };

    public static MatrixTheoryData<string, int> OtherLives => new(["regular", "hasty", "slow"], [2, 3, 4]);

    [Fact]
    public void A_player_who_pays_nothing_lives_through_the_whole_game() => Live(Habits.Regular, seed: 1);

    [Theory(Explicit = true)]
    [MemberData(nameof(OtherLives))]
    public void So_do_players_with_other_habits_and_other_luck(string habits, int seed) => Live(Habits.Named(habits), seed);

    private void Live(Habits habits, int seed)
    {
        Clock.Now = FirstDay.ToUnixTimeSeconds();
        var game = NewGame();
        var life = new Life(game, Clock, habits, seed);
        life.Live();
        var (ledger, diary) = (life.Player.Ledger, life.Player.Diary);
        output.WriteLine($"{habits.Name} {seed}: {diary}\n{ledger}");
        output.WriteLine(string.Join(", ", life.Events.Paid.Select(static paid => $"{paid.Key} {paid.Value:0}")));

        CheckGold(ledger, diary);
        CheckDiamonds(ledger, diary);
        CheckSources(life);
        CheckPass(habits, diary);
        Assert.False(UIUtils.GetClickLock() || UIIndicator.IsIndicate() || Web.IsRequestConnected());

        // Whatever the game saves from here on has this time too: nobody moves the clock any more.
        Store.DirtyCaching();
        Store.WriteDirtyCaching();
        game.Upload();
        Assert.Empty(life.Errors);
        CheckServersCopy();
        if (habits != Habits.Slow)
            GoOn(life);
    }

    /// <summary>After the last stage, too, there is one to play whenever the player wants to.</summary>
    private void GoOn(Life life)
    {
        life.LiveOn(FourWeeks);
        output.WriteLine($"Four weeks later: {life.Player.Diary}\n{life.Player.Ledger}");
        Assert.Equal(0, life.Player.Diary.TriesWithoutStage);
    }

    private static void CheckGold(Ledger ledger, Diary diary)
    {
        var themes = GameTableManager.Instance.GetSortWorldTables()!;
        Assert.All(themes, static theme => Assert.True(Store.Worlds.IsComplete(theme.index)));
        Assert.InRange(diary.WaitsForGold, 0, 5);
        // New stages may come before the island that they build.
        int lastStep = GameTableManager.Instance.FindTable<WorldNaviTable>()!.Max(static step => step.stageRequire);
        int stagesWithSteps = GameTableManager.ConvertStageNum(lastStep + 1);
        Assert.InRange(diary.WinsThatBuilt / (double)Math.Min(Store.Stages.GetBestClearStageNormalNum(), stagesWithSteps), 0.95, 1);
        Assert.InRange(ledger.ShareSpent(Goods.Gold, Source.Themes), 0.35, 0.85);
        Assert.InRange(ledger.ShareSpent(Goods.Gold), 0.75, 1);
        Assert.InRange(diary.MostGold, 0, 2 * themes.Max(static theme => theme.price));
    }

    private static void CheckDiamonds(Ledger ledger, Diary diary)
    {
        double winsForAContinue = GameTableManager.Instance.ContentsConf!.continueCost![0] * diary.Wins / (double)ledger.Earned(Goods.Diamond);
        Assert.InRange(winsForAContinue, 3.5, 12);
        Assert.InRange(ledger.ShareSpent(Goods.Diamond), 0.5, 1);
        Assert.True(ledger.Spent(Goods.Diamond, Source.Pass) > 0, "The pass could never be paid.");
    }

    private static void CheckSources(Life life)
    {
        var ledger = life.Player.Ledger;
        double stages = ledger.Worth(Source.Stages);
        Assert.InRange(ledger.Worth(Source.Events) / stages, 0.1, 0.85);
        Assert.All(life.Events.Paid, paid => Assert.InRange(paid.Value / stages, 0, 0.3));
        if (life.Player.Habits == Habits.Regular)
        {
            Assert.Equal([LimitedEvent.BOOSTER], life.Events.Paid.Keys.Where(kind => life.Events.Paid[kind] == 0));
            Assert.InRange(ledger.Earned(Goods.Medicine, Source.Animals), 0, MostMedicineBought);
        }

        Assert.True(ledger.Spent(Goods.Medicine) > 0, "No animal fell ill.");
        Source[] lesser = [Source.Steps, Source.Animals, Source.Gifts, Source.Missions, Source.Pass, Source.Ads];
        Assert.All(lesser, source => Assert.InRange(ledger.Worth(source) / stages, 0, 0.5));
    }

    /// <summary>The pass lasts, and somebody who plays little still gets to its end.</summary>
    private static void CheckPass(Habits habits, Diary diary)
    {
        if (habits == Habits.Regular)
            Assert.InRange(diary.PassFullOn, EarliestFullPass, LatestFullPass);
        else
            Assert.InRange(diary.PassFullOn, 1, EndOfMonth);
    }

    private void CheckServersCopy()
    {
        var device = InForce(FullUpload.Of(Store.GameCache));
        var server = InForce(Server.Core.States.Find(Accounts.GetUserKey())!);

        // The user's record also holds what only the device needs, such as when it last saw the friends.
        Assert.True(device.user.IsSynced(server.user));
        Assert.All(typeof(PlayerState).GetFields().Where(static section => section.Name != nameof(PlayerState.user)), section =>
            Assert.Equal(JsonSerializer.Serialize(section.GetValue(device), AllFields), JsonSerializer.Serialize(section.GetValue(server), AllFields)));
    }

    /// <summary>An upload removes nothing, so the server still holds items that ran out, records of past events and the ads of an earlier day.</summary>
    private PlayerState InForce(PlayerState state)
    {
        state.item.items = [.. state.item.items.Where(item => item.expire == 0 || item.expire > Clock.Now).OrderBy(static item => item.itemId)];
        state.evt.events = [.. state.evt.events.Where(static each => Store.Events.GetEventData(each.eventId) is not null).OrderBy(static each => each.eventId)];
        state.adreward = OfToday(state.adreward);
        state.adrewardServerTime = OfToday(state.adrewardServerTime);
        return state;
    }

    /// <summary>A counter that the device has dropped was uploaded as 0.</summary>
    private AdrewardTabData? OfToday(AdrewardTabData? ads)
    {
        ads?.adrewards.RemoveAll(static ad => ad.count == 0);
        return ads is { adrewards.Count: > 0 } && ads.expire > Clock.Now ? ads : null;
    }
}
