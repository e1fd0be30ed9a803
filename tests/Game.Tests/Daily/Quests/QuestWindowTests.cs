using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Daily.Quests;

public sealed class QuestWindowTests() : LobbyWindowTest(isOnline: true)
{
    private const int Gold = 10, Diamond = 6;

    private static Quest Mission(QuestSubType type)
    {
        List<Quest> main = [], top = [];
        QuestManager.Instance.GetMissionQuest(main, top);
        return main.Concat(top).Single(quest => quest.Table.subType == type);
    }

    private static int MissionsADay => Mission(QuestSubType.DailyComplete).Table.require;

    private static UIScrollItemQuest FirstRow => Shown<UIWindowQuest>()!.mMissionList!.GetItemObject(0)!.Get<UIScrollItemQuest>()!;

    [Fact]
    public void Claiming_all_pays_each_mission_once_and_leaves_the_ad()
    {
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, 9, 0);
        long gold = Count(Gold) + Mission(QuestSubType.Attend).GetRewardCount() + Mission(QuestSubType.StageClearSuccess).GetRewardCount();
        var window = Open<UIWindowQuest>();
        Play("tap btn_claim_all");
        Assert.Equal(gold, Count(Gold));
        Close<UIRewardSinglePopUp>();

        Assert.False(new MissionRewardMsg([Mission(QuestSubType.Attend).Table.index, 77]).Send());
        Close<UIWindowDialogCommon>();
        window.OnAllReceiveItem();
        Assert.Equal(GameTableManager.GetText(1001019), Shown<UIWindowDialogCommon>()!.mDescription!.Text);
        Assert.Equal((gold, true), (Count(Gold), Mission(QuestSubType.Advertisement).mCondition.IsClaimable));
    }

    [Fact]
    public void The_ad_mission_pays_after_its_ad_and_the_badge_goes_with_the_last_claim()
    {
        long diamonds = Count(Diamond);
        Open<UIWindowQuest>();
        FirstRow.OnRewardClick();
        FirstRow.OnRewardClick();
        Assert.Equal(diamonds, Count(Diamond));
        Play("until UIRewardSinglePopUp 60");
        Assert.Equal(diamonds + Mission(QuestSubType.Advertisement).GetRewardCount(), Count(Diamond));
        Assert.Equal($"2/{MissionsADay}", Shown<UIWindowQuest>()!.mTopQuest!.mSortTopSliderValue!.Text);

        FirstRow.OnRewardClick();
        Assert.True(Shown<UIWindowQuest>()!.mAllReceiveDisable!.Active);
        Close<UIWindowQuest>();
        Assert.False(UIEvent.QuestBadge);
    }

    [Fact]
    public void Midnight_brings_new_missions_into_the_open_window()
    {
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, 9, 0);
        var progress = Open<UIWindowQuest>().mTopQuest!.mSortTopSliderValue!;
        Assert.Equal($"2/{MissionsADay}", progress.Text);
        Play("days 1\nwait 0.1");
        Assert.Equal($"1/{MissionsADay}", progress.Text);
    }
}
