using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tests.Lobby.Shop;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Ui.Rewards;

public sealed class RewardPopupTests : ShopTest
{
    private static RewardItem[] Rewards(int count) => [.. Enumerable.Range(1, count).Select(i => new RewardItem { itemId = Gold, quantity = i })];

    [Theory]
    [InlineData(1, typeof(UIRewardSinglePopUp))]
    [InlineData(9, typeof(UIRewardTallPopUp))]
    public void The_count_chooses_the_popup_and_its_opener_hears_once_that_it_was_seen(int count, Type kind)
    {
        int seen = 0;
        RewardPopups.Show(new() { mRewards = Rewards(count), mCloseCallback = () => seen++ });
        var popup = SceneWorld.Find(kind.Name)!.Get<UIRewardPopUpBase>()!;
        PressBack();
        popup.OnConfirm();
        Settle();
        Assert.Equal((1, false), (seen, popup.Node.Active));
    }

    [Fact]
    public void Each_line_of_a_list_shows_a_reward_of_its_own()
    {
        RewardPopups.Show(new() { mRewards = Rewards(9) });
        var lines = Shown<UIRewardTallPopUp>().Node.GetAllBelow<UIScrollItemReward>(hiddenToo: false);
        Assert.Equal(["x1", "x2", "x3"], lines.Select(static line => line.mCount!.Text).Order().Take(3));
    }

    [Fact]
    public void A_popup_that_is_used_again_shows_nothing_of_its_last_time()
    {
        RewardPopups.Show(new() { mRewards = [new() { itemId = Gold, replaced = 1 }], misTheme = true, mStringKey = 1017002, mMailbox = "mail" });
        RewardPopups.ShowRewardPopup([new() { itemId = Hammer, quantity = 2, replaced = 2 }, new() { itemId = Gold }]);
        var lines = Shown<UIRewardSinglePopUp>().mDescTable!.Node.GetAllBelow<Label>(hiddenToo: false);
        Assert.Equal([$"{Text(2009010)} x2"], lines.Select(line => line.Text));

        RewardPopups.Show(new() { mRewards = Rewards(9) });
        var list = Windows.OpenModalWindow<UIRewardTallPopUp>()!;
        Assert.Empty(list.Node.GetAllBelow<UIScrollItemReward>(hiddenToo: false));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(0, true)]
    public void An_event_reward_closes_by_itself_only_when_it_is_given_a_time(float delay, bool stays)
    {
        Windows.OpenModalWindow<UIEventRewardPopup>()!.SetItemInfo(Gold, 5, delay, "done");
        Seconds(2.3);
        Assert.Equal((stays, stays ? null : "done"), (IsShown<UIEventRewardPopup>(), Toast));
    }

    [Fact]
    public void The_back_key_closes_an_event_reward_and_not_the_window_below()
    {
        Windows.OpenModalWindow<UIRewardSinglePopUp>();
        Windows.OpenModalWindow<UIEventRewardPopup>()!.SetItemInfo(Gold, 5, closeDelay: 0, toastPopup: "");
        PressBack();
        Seconds(1);
        Assert.Equal((false, true), (IsShown<UIEventRewardPopup>(), IsShown<UIRewardSinglePopUp>()));
    }

    [Fact]
    public void Using_an_item_is_answered_once()
    {
        List<DialogButtonClickType> answers = [];
        Own(Hammer, 4);
        var popup = UIItemUsePopup.OpenPopup(1200005, "", Hammer, answers.Add, SortingLayerType.Middle, LayerInOrderType.Default)!;
        PressBack();
        popup.OnConfirmClick();
        Assert.Equal("1/4", popup.mButtonText!.Text);
        Assert.Equal([DialogButtonClickType.Cancel], answers);
    }

    [Fact]
    public void An_item_that_was_used_is_saved_at_once()
    {
        UIItemUsePopup.OpenPopup(1200005, "", Hammer, _ => Store.DirtyCaching(), SortingLayerType.Middle, LayerInOrderType.Default)!.OnConfirmClick();
        Assert.False(Store.GameCache.IsDirty);
    }

    [Fact]
    public void A_merged_reward_moves_to_the_end()
    {
        List<RewardItem> rewards = [new() { itemId = Gold, quantity = 3 }, new() { itemId = Hammer, quantity = 1 }];
        RewardPopups.AddRewardItemItem(rewards, new() { itemId = Gold, quantity = 5 });
        Assert.Equal([(Hammer, 1), (Gold, 8)], rewards.Select(item => (item.itemId, item.quantity)));
    }
}
