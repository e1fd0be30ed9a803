using Brambello.Game.Flow;
using Brambello.Game.Lobby;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Challenge;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Economy;

/// <summary>From the lobby through the next stage and back, whether it is won or lost.</summary>
public sealed class StageRound(Player player)
{
    /// <summary>Of an item that is held more often than this, one is taken along even into a first try. The rich always take all.</summary>
    private const int Plenty = 2;

    private static CachingManager Store => CachingManager.Instance;

    public static bool HasWonAll => Store.Stages.GetBestClearStageNormal() == Store.Stages.GetNormalMaxStage();

    public static bool HasStageToPlay => !HasWonAll || !Store.Challenge.IsMaxChallengeStage();

    private Hand Hand => player.Hand;

    public bool Play()
    {
        Hand.BackToLobby().BestStageGoing();
        if (Hand.Shown<UIWindowDialogCommon>() is { } weekIsOver)
        {
            weekIsOver.OnConfirmClick();
            Hand.BackToLobby().BestStageGoing();
        }

        if (HasWonAll)
            Hand.Await<UIWindowStageChallenge>().GameStartCallBack();
        var ready = Hand.BackTo<UIWindowStageReady>();
        if (!ready.mStageItemLock!.Active)
            TickItems(ready);
        ready.OnStageStart();
        Hand.Until(static () => PuzzleStageManager.Instance.CurrentPhaseBoard is not null);
        player.Book(Source.Items);

        bool isWon = new BoardPlay(player).Win();
        player.Book(Source.Stages);
        player.Diary.Tries++;
        if (isWon)
            LeaveResult();
        else
            GiveUp();
        Hand.Until(static () => GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LobbyScene);
        Hand.BackToLobby();
        player.Book(Source.Gifts);
        return isWon;
    }

    private static void TickItems(UIWindowStageReady ready)
    {
        int keeps = Store.Stages.GetTryCount() > 0 || Shopping.IsRichInGold ? 0 : Plenty;
        foreach (var (place, item) in GameTableManager.Instance.ContentsConf!.stagereadyitem!.Index())
            if (Goods.Held(item) > keeps)
                ready.SkillItemClick(place);
    }

    /// <summary>Another try is offered, unless the player has gone through all prices of a continue.</summary>
    private void GiveUp()
    {
        Hand.Until(static () => Hand.IsFree && Hand.Top is UIWindowStageReady or UIWindowLobby);
        Hand.Shown<UIWindowStageReady>()?.OnClose();
    }

    private void LeaveResult()
    {
        player.Diary.Wins++;
        var result = Hand.BackTo<UIWindowGameResultBase>();
        if (player.Habits.WatchesAds && result.mAdViewGroup[0]!.Active)
            player.ClaimForAd<UIWindowGameResultBase>(Source.Ads, result.OnShowAd);
        result.OnHome();
    }
}
