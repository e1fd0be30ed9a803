using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Events.MagicPot;

/// <summary>The magic pot. A draw is paid for only when the pot has boiled over: closing before that drops it.</summary>
public sealed class UIEventMagicpotPopup : UIEventBasePopup
{
    private const int LeftToday = 1019012, OnlyClearedStages = 1019011, TooLittleReagent = 1019065, WatchAnAd = 50111;
    private const int mMaxAdTotalCount = 3;
    private const float createAniPlayTime = 2;

    public Label? mReagentCountLabel, mGoldGachaPriceLabel, mBoosterGachaPriceLabel;
    public Node? mGoldGachaBadege, mBoosterGachaBadge;
    public Label[] mBreakBlockCurStepLabels = [], mBreakBlockDescLabels = [], mBreaklBlockRatioLabels = [], mBreakBlockReagentCountLabels = [];
    public Label[] mAdRemainCountLabels = [], mAdRatioLabels = [], mAdReagentCountLabels = [], mAdDescLabels = [];
    public Slider[] mBreakBlockRatioSliders = [], mAdRatioSliders = [];
    public UICustomToggleObject3 mToggleBlockButton = null!, mToggleAdButton = null!;
    public Slider? mAniSlider;
    public Animator? mAni;

    private long Reagent => MagicPotEvent.ReagentOf(mEventData);

    private int BlockClaims => MagicPotEvent.Count(mEventData, MagicPotEvent.BlockClaims);

    private int AdClaims => MagicPotEvent.Count(mEventData, MagicPotEvent.AdClaims);

    [Operation]
    public void OnClickGetByBreakBlockCount()
    {
        if (!IsBusy && !Outdated() && MagicPotEvent.CanClaimBlocks(mEventData))
            Claim(MagicPotEvent.ByBlocks, BlockClaims + 1);
    }

    [Operation]
    public void OnClickGetByAd()
    {
        if (!IsBusy && !Outdated() && AdClaims < mMaxAdTotalCount)
            AdManager.Instance.ShowRewardedAd(AdApiType.EVENT_MAGICPOT, OnAdWatched);
    }

    [Operation]
    public void OnClickGoldGacha() => ProcessGacha(MagicPotEvent.GOLD_GACHA_INDEX);

    [Operation]
    public void OnClickBoosterGacha() => ProcessGacha(MagicPotEvent.BOOSTER_GACHA_INDEX);

    [Operation]
    public void OnClickDetail() => UIEventMagicpotGachaWindow.Open();

    protected override void Refresh()
    {
        // The record counts this event's ads, also over devices.
        AdManager.Instance.SetUsedCount(AdApiType.EVENT_MAGICPOT, AdClaims);
        mReagentCountLabel.SetText(UIUtils.GetCountComma(Reagent));
        ShowDraw(MagicPotEvent.GOLD_GACHA_INDEX, mGoldGachaPriceLabel, mGoldGachaBadege);
        ShowDraw(MagicPotEvent.BOOSTER_GACHA_INDEX, mBoosterGachaPriceLabel, mBoosterGachaBadge);
        string portion = "x" + UIUtils.GetCountComma(MagicPotEvent.Portion);
        mBreakBlockReagentCountLabels.SetTexts(portion);
        mAdReagentCountLabels.SetTexts(portion);
        ShowBlockMission();
        ShowAds();
    }

    private void ShowDraw(int draw, Label? label, Node? badge)
    {
        int price = MagicPotEvent.PriceOf(draw);
        label.SetText(UIUtils.GetCountComma(price));
        badge.SetActiveSelf(Reagent >= price);
    }

    private void ShowBlockMission()
    {
        int[] goals = MagicPotEvent.Goals;
        bool isComplete = BlockClaims >= goals.Length;
        int step = Math.Max(0, Math.Min(BlockClaims, goals.Length - 1));
        int goal = goals.ElementAtOrDefault(step);
        int blocks = isComplete ? goal : MagicPotEvent.Count(mEventData, MagicPotEvent.Blocks);
        mBreakBlockCurStepLabels.SetTexts(UIUtils.StringFormat(TextId.Step, step + 1));
        mBreakBlockDescLabels.SetTexts(GameTableManager.GetText(OnlyClearedStages));
        mBreakBlockRatioSliders.SetShares(blocks, goal);
        mBreaklBlockRatioLabels.SetTexts($"{blocks}/{goal}");
        mToggleBlockButton.SetToggleComplete(isComplete);
        mToggleBlockButton.SetToggleActive(MagicPotEvent.CanClaimBlocks(mEventData));
    }

    private void ShowAds()
    {
        int watched = Math.Min(AdClaims, mMaxAdTotalCount);
        mAdRemainCountLabels.SetTexts(UIUtils.StringFormat(LeftToday, mMaxAdTotalCount - watched));
        mAdDescLabels.SetTexts(GameTableManager.GetText(WatchAnAd));
        mAdRatioSliders.SetShares(watched, mMaxAdTotalCount);
        mAdRatioLabels.SetTexts($"{watched}/{mMaxAdTotalCount}");
        mToggleAdButton.SetToggleComplete(watched == mMaxAdTotalCount);
    }

    private void OnAdWatched()
    {
        Reload();
        if (AdClaims < mMaxAdTotalCount)
            Claim(MagicPotEvent.ByAd, AdClaims + 1);
    }

    private void Claim(short type, int number)
    {
        new EventMagicPotAddMsg(type, (short)number).Send();
        Reload();
    }

    private void ProcessGacha(short draw)
    {
        if (IsBusy || Outdated())
            return;

        if (Reagent < MagicPotEvent.PriceOf(draw))
            UIWindowToast.Show(TooLittleReagent);
        else if (GameTableManager.GetData<EventMagicpotTable>(draw, out var row) && GameTableManager.Instance.GetRandomGacha(draw) is { } prize)
            Direct(Brew(row, prize));
    }

    private IEnumerator<Wait> Brew(EventMagicpotTable draw, GachaTable prize)
    {
        mAni.SetPlayEvent("magicpot_break");
        for (float elapsed = 0; elapsed < createAniPlayTime; elapsed += SceneWorld.Clock.Delta)
        {
            mAniSlider.SetValue(elapsed / createAniPlayTime);
            yield return Wait.Frame;
        }

        mAniSlider.SetValue(1);
        if (mIsClose)
            yield break;

        new EventMagicPotMsg(EventId, (short)draw.index, draw.gachaPrice, new() { itemId = prize.itemId, quantity = prize.count }).Send();
        Reward(prize.itemId, prize.count, seconds: 0);
        mAni.SetPlayEvent("magicpot_idle");
        Reload();
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventMagicpotPopup>(LimitedEvent.MAGICPOT, static record =>
    {
        record.data[MagicPotEvent.Reagent] = [10];
        record.data[MagicPotEvent.Counters] = [184, 1, 1];
    });
}
