using Brambello.Engine.Hosting;
using Brambello.Engine.Sound;
using Brambello.Game.Assets.Media;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Screen;
using Brambello.Game.Stage.Skills;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Stage.Skills;

/// <summary>The six items with their own rows and shows.</summary>
public sealed class ItemsInTheGameTests : LobbyWindowTest
{
    private const string Start = "tap mStartButtons\nuntil UIMissionAlarmPopup\ngone UIMissionAlarmPopup";

    /// <summary>A new player may begin without some of the items.</summary>
    public ItemsInTheGameTests()
    {
        var rules = GameTableManager.Instance.ContentsConf!;
        foreach (int item in rules.stagereadyitem!.Concat(rules.ingamestageitem!))
            Store.Items.AddItem(item, 2);
    }

    private static PuzzleStageManager Session => PuzzleStageManager.Instance;

    private static List<UIStageItem> Bar => Shown<UIWindowStageScreen>()!.mItems;

    private static Source Music => SoundManager.Instance.Node.Find("BGMSound")!.Get<AudioInfo>()!.mAudio!;

    private UIWindowStageReady OpenReady()
    {
        Play("tap btn_stage\nuntil mStartButtons\nwait 0.5");
        return Shown<UIWindowStageReady>()!;
    }

    /// <summary>Takes the first offer with a price in the shop that is open, and returns how many it gives.</summary>
    private int Buy<TShop>() where TShop : UIWindowItemShop
    {
        Play("wait 0.4");
        var shop = Shown<TShop>()!;
        var offer = shop.Node.GetAllBelow<UIShopItemBase>().First(static cell => cell.mTable.price > 0).mTable;
        Store.Items.AddItem(offer.moneyType, offer.price);
        shop.OnBuytem(offer);
        Play("wait 0.4");
        Close<UIRewardSinglePopUp>();
        Play("wait 0.5");
        return offer.itemCount;
    }

    [Fact]
    public void Items_before_a_stage_are_bought_ticked_spent_and_applied()
    {
        Store.Items.AddItem(9021, -Count(9021));
        var (moves, bombs) = (Count(9020), Count(9022));
        var ready = OpenReady();
        ready.SkillItemClick(1);
        int bought = Buy<UIWindowStageReadyShop>();
        ready.SkillItemClick(0);
        ready.SkillItemClick(2);
        Play(Start + "\nuntil UIStageSkillItemBoosterPopup\ngone UIStageSkillItemBoosterPopup");

        var board = Session.CurrentPhaseBoard!;
        Assert.Equal((moves - 1, bought - 1, bombs - 1), (Count(9020), Count(9021), Count(9022)));
        Assert.Equal((Session.CurrentStage!.limitValue + 3, StageState.Started), (Session.CurrentLimit, Session.CurrentStageState));
        Assert.Equal((1, 2), (board.CollectTopLayerTilesByID(5150).Count, board.CollectTopLayerTilesByID(5130).Count));
    }

    /// <summary>A game that is closed writes the state once more, and one that is killed doesn't.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void On_disk_a_stage_is_paid_for_when_it_can_be_gone_on_with_and_not_before(bool isClosed)
    {
        Store.WriteGameCaching(changeId: true);
        var (hearts, moves) = ((int)Count((int)GoodsType.Heart), Count(StageItems.ThreeMoves));
        OpenReady().SkillItemClick(0);
        Assert.Equal([(hearts, moves, 0), (hearts - 1, moves - 1, 1)], KeptUntilPaid());

        Play("until UIStageSkillItemBoosterPopup\ngone UIStageSkillItemBoosterPopup\ntap btn_pause\nuntil UIStagePausePopup\nwait 0.5\ntap btn_retry\nwait 1");
        Shown<UIWindowStageReady>()!.SkillItemClick(0);
        Assert.Equal([(hearts - 1, moves - 1, 1), (hearts - 2, moves - 2, 2)], KeptUntilPaid());

        List<(int Hearts, long Items, long Tries)> KeptUntilPaid()
        {
            var seen = new List<(int, long, long)>();
            Play("tap mStartButtons");
            for (int frames = 0; frames < 1000 && seen.Count < 2; frames++)
            {
                Frame();
                if (isClosed)
                    Store.WriteDirtyCaching();
                var state = GamePlayFile.Read()!.inventoryCache;
                var kept = (state.heart.heart, state.items[StageItems.ThreeMoves].quantity, StageCachingFile.Read()?.mCrashPuzzleCache.tries ?? 0);
                if (seen.LastOrDefault() != kept)
                    seen.Add(kept);
            }

            return seen;
        }
    }

    [Fact]
    public void An_item_that_is_ticked_by_mistake_stays_at_home_after_a_second_tap()
    {
        long owned = Count(9020);
        var ready = OpenReady();
        ready.SkillItemClick(0);
        ready.SkillItemClick(0);
        Play(Start);
        Assert.Equal(owned, Count(9020));
    }

    [Theory]
    [InlineData(0, 9010, true, "hammer")]
    [InlineData(1, 9011, true, "_EffectManager/22")]
    [InlineData(2, 9012, false, "_EffectManager/31")]
    public void An_item_of_the_bar_is_bought_and_used_once_by_two_quick_taps(int place, int item, bool isAimed, string effect)
    {
        Store.Items.AddItem(item, -Count(item));
        OpenReady();
        Play(Start + "\nwait 1");
        Assert.True(Bar[place].mBuyObject!.Active);
        Bar[place].OnClickButton();
        int bought = Buy<UIWindowStageItemShop>();
        Assert.Equal($"x{bought}", Bar[place].mlabelCnt!.Text);

        Bar[place].OnClickButton();
        Bar[place].OnClickButton();
        if (isAimed)
            Play("tap 540,960\ntap 540,960");
        Play($"until UISkillCastingWindow\nuntil UISkillDirectingWindow\nuntil {effect}\ngone UISkillDirectingWindow\nwait 3");
        Assert.Equal((bought - 1, true, Session.CurrentStage!.limitValue), (Count(item), SkillManager.Instance.CanSkillUse(), Session.CurrentLimit));
        Assert.Equal(isAimed, Session.CurrentScore.score > 0);
        Assert.DoesNotContain(Log.Entries, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>Its window would stay below that of the result, and take the board's touches for moves.</summary>
    [Fact]
    public void No_shop_opens_while_the_last_move_falls()
    {
        Store.Items.AddItem(9010, -Count(9010));
        OpenReady();
        Play(Start + "\nwait 1");
        Session.SetLimit(0);
        Bar[0].OnClickButton();
        Assert.Null(Shown<UIWindowStageItemShop>());
    }

    [Fact]
    public void A_player_who_is_called_away_while_he_aims_keeps_the_item_and_finds_the_stage_paused()
    {
        OpenReady();
        Play(Start + "\nwait 1");
        long hammers = Count(9010);
        Bar[0].OnClickButton();
        Play("until UIStageInputLock\ntap 540,960");
        SceneWorld.Pause(true);
        SceneWorld.Pause(false);
        Play("until UIStagePausePopup\ngone UIStageInputLock\nwait 0.4\nkey Escape\ngone UIStagePausePopup");
        Assert.Equal((hammers, false, true), (Count(9010), Session.BoosterMode, SkillManager.Instance.CanSkillUse()));
        Play("solve");
    }

    [Fact]
    public void A_new_try_in_the_middle_of_a_show_gives_back_the_board_and_the_music()
    {
        OpenReady();
        Play(Start + "\nwait 1");
        float volume = Music.Volume;
        Bar[2].OnClickButton();
        Play("until UISkillCastingWindow\nkey Escape\nuntil UIStagePausePopup\nwait 0.4");
        Shown<UIStagePausePopup>()!.OnClickRetryEvent();
        Play("until mStartButtons\nwait 0.5\n" + Start + "\nwait 1");
        Assert.Equal((true, true), (SkillManager.Instance.CanSkillUse(), Session.CurrentlyHandleInput));
        Assert.Equal(volume, Music.Volume, precision: 3);
    }
}
