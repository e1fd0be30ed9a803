using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Options;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap;

namespace Brambello.Game.Tests.Lobby;

/// <summary>The lobby in the whole game.</summary>
public sealed class LobbyButtonTests() : WholeGameTest("FirstScene")
{
    private static UIWindowLobby Lobby => UIManager.Instance.FindUIWindow<UIWindowLobby>(active: true)!;

    private static UIWindowTopWidget Bar => UIManager.Instance.FindUIWindow<UIWindowTopWidget>(active: true)!;

    private void Win(int stage)
    {
        CachingManager.Instance.Stages.SetFinalStage(stage);
        UIEvent.Invoke<EventLobbyRefresh>();
        Play("wait 0.1");
    }

    [Fact]
    public void The_third_win_opens_the_whole_lobby()
    {
        Play(ToLobby);
        Win(10002);
        Assert.Equal(("3", null), (Lobby.mStageLabelGroup!.Text, SceneWorld.Find("btn_shop")));
        foreach (string button in (string[])["btn_attendance", "btn_board"])
        {
            Play($"tap btn_menu\nwait 0.3\ntap {button}\nuntil UIWindowToast");
            Assert.Equal(GameTableManager.GetText(1200035), SceneWorld.Find("mLabelToastMessage")!.Get<Label>()!.Text);
            Play("gone UIWindowToast");
        }

        Win(10003);
        Assert.Equal("4", Lobby.mStageLabelGroup.Text);
        Play("until btn_shop 0");
    }

    [Fact]
    public void The_free_button_opens_the_shop_at_the_gift_that_it_counts()
    {
        Play(ToLobby);
        Win(10003);
        Play("tap mBtn\nuntil UIWindowShop\nwait 0.5");
        var shop = UIManager.Instance.FindUIWindow<UIWindowShop>(active: true)!;
        int freeGold = GameTableManager.Instance.ContentsConf!.freeGold;
        var gift = shop.Node.GetAllBelow<UIScrollItemGoods>(hiddenToo: false).Single(cell => cell.mTable.index == freeGold);
        var view = shop.mListView.mScrollView.Panel!;
        float above = view.Node.ToLocal(gift.Node.Position).Y - view.FinalClip.Y;
        Assert.InRange(above, -view.FinalClip.W / 2, view.FinalClip.W / 2);
    }

    [Fact]
    public void Hidden_buttons_leave_the_sky_and_come_back_with_the_back_key()
    {
        Play($"{ToLobby}\ntap btn_hide\nkey Escape\nwait 0.5");
        Assert.Equal((0, 0, 1), (Lobby.mPanel!.Alpha, Bar.mPanel!.Alpha, Lobby.mSkyGridient!.FinalAlpha));

        Play("key Escape\nwait 0.5");
        Assert.Equal((1, 1), (Lobby.mPanel.Alpha, Bar.mPanel.Alpha));
        Assert.Null(Lobby.mPanel.Get<AlphaTween>());
    }

    [Fact]
    public void Buttons_that_made_way_for_the_world_stay_away_when_the_session_changes()
    {
        Play(ToLobby);
        var map = WorldMapManager.Instance;
        map.SetWorldUIUXType(WorldUIUXType.SCREEN_SHOT_MODE);
        Play("gone btn_stage 1");
        Win(10003);
        UIEvent.Invoke<EventLocalMode>();
        Play("wait 0.5");
        Assert.Equal((null, WorldUIUXType.SCREEN_SHOT_MODE), (SceneWorld.Find("btn_stage"), map.GetWorldUIUXType()));

        map.SetWorldUIUXType(WorldUIUXType.NORMAL_MODE);
        Play("until btn_shop 1");
    }

    [Fact]
    public void The_goods_bar_stays_out_of_a_stage_and_of_the_login()
    {
        Play($"{ToLobby}\nuntil mGold 0\n{ToStage}\ngone mGold 0\n{GiveUp}\nuntil mGold 0");
        UIOptionPopup.SendLoginScene();
        Play("until mLoginButton\ngone mGold 0");
    }

    [Fact]
    public void Event_buttons_are_used_again_in_the_order_of_the_events()
    {
        Play(ToLobby);
        Win(10003);
        var column = Lobby.mEvnetGroup!;
        column.ShowEvents([new() { name = "RUN" }, new() { name = "BOMB" }, new() { name = "WAKE" }], static _ => true);
        column.ShowEvents([new() { name = "BINGO" }, new() { name = "RUN" }], static running => running.name == "RUN");

        var shown = column.Node.GetAllBelow<UIEventWidget>();
        Assert.Equal([("e_bingo", false), ("e_run", true)], shown.Select(static button => (button.mIcon!.SpriteName, button.mBadge!.Active)));
        Assert.True(shown[0].Node.Position.Y - shown[1].Node.Position.Y >= 150);
    }
}
