using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Capsule;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Events.Capsule;

public sealed class CapsuleTests() : BoothTest<UIEventCapsulePopup>(LimitedEvent.CAPSULE)
{
    [Fact]
    public void A_claim_counts_only_when_it_pays()
    {
        Store.Days.ExpireLocalTimeDataRefresh();
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, 99, 0);
        int mission = GameTableManager.Instance.FindTable<QuestTable>()!.First(static row => Store.Quests.CanQuestReward(row.index)).index;
        Assert.True(new MissionRewardMsg([mission]).Send());
        Assert.False(new MissionRewardMsg([mission]).Send());
        Assert.Equal([1, 0, 0], Record.data[CapsuleEvent.Counters]);
    }

    [Fact]
    public void Missions_beyond_a_goal_count_for_the_next()
    {
        Record.data[CapsuleEvent.Counters] = [0, 1, 0];
        CapsuleEvent.CountMissions(4);
        var popup = Open();
        Assert.Equal(("4/3", true), (Text(popup.mSkillGaugeLabel[0]), HasBadge));
        popup.OnGachaButton();
        popup.OnGachaButton();
        TakePrize();
        Assert.Equal(("4/5", false, false), (Text(popup.mSkillGaugeLabel[0]), popup.mSkillGroup[0].Active, HasBadge));
        Assert.Equal(5, popup.mCapsuleObj.Count(static capsule => capsule.Active));
    }

    [Fact]
    public void Missions_and_ads_empty_the_machine_until_midnight()
    {
        CapsuleEvent.CountMissions(6);
        long wealth = Wealth;
        var popup = Open();
        for (int i = 0; i < 3; i++)
        {
            popup.OnGachaButton();
            TakePrize();
            popup.OnAdView();
            WatchAd();
            TakePrize();
        }

        Assert.Equal(wealth + CapsuleEvent.Capsules.Sum(static capsule => capsule.rewardCount), Wealth);
        Assert.Equal(("5/5", true), (Text(popup.mSkillGaugeLabel[0]), popup.mSoldOut!.Active));
        Assert.Equal(0, AdManager.Instance.GetRewardAdRemainCount(AdApiType.EVENT_CAPSULE));

        PassDays(1);
        Assert.Equal([[0, 0, 0], []], Record.data[1..]);
    }

    [Fact]
    public void Yesterdays_missions_open_nothing()
    {
        CapsuleEvent.CountMissions(1);
        long wealth = Wealth;
        var popup = Open();
        PassDays(1);
        popup.OnGachaButton();
        Assert.Equal(wealth, Wealth);
        Assert.Null(Shown<UIWindowDialogCommon>());
    }
}
