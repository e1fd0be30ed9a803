using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Events;

/// <summary>The base of tests for events that are fed by stages and by ads.</summary>
public abstract class BoothTest<TPopup> : EventPlayTest<TPopup> where TPopup : UIEventBasePopup
{
    protected BoothTest(LimitedEvent kind, int param1 = 0) : base(kind)
    {
        Row = Store.Events.GetEventMasterData(kind)!;
        Row.param1 = param1;
        Store.AdCounters.AdRewardInfoServerTimeExpireRefrsh();
    }

    protected EventMasterData Row { get; }

    /// <summary>All that the player owns, of whatever item.</summary>
    protected static long Wealth => GameTableManager.Instance.FindTable<ItemTable>()!.Sum(static item => Count(item.index));

    protected static string Text(Label? label) => label!.Text;

    protected void PassSeconds(int seconds) => TimeManager.Instance.SetRealServerTime(Clock.Now += seconds, isSetDayExpire: false);

    protected static void EndStage(bool won, params (int Block, int Count)[] destroyed)
    {
        foreach (var (block, count) in destroyed)
            for (int i = 0; i < count; i++)
                QuestManager.Instance.AddBlockData(block);
        Store.Events.UpdateStageEnd(won);
        QuestManager.Instance.BlockDataClear();
    }

    protected void WatchAd()
    {
        Game.Until(AdManager.Instance.IsPlayingRewardedAd);
        PassSeconds(21);
        Game.Seconds(0.3);
    }

    protected void TakePrize()
    {
        Game.Until(static () => Shown<UIEventRewardPopup>() is not null);
        Close<UIEventRewardPopup>();
    }
}
