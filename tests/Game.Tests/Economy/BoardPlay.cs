using Brambello.Engine.Scenes;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Stage.Results;
using Brambello.Game.Stage.Screen;
using Brambello.Game.Stage.Skills;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tools.Simulator;
using Brambello.Game.Tools.Simulator.Player;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Economy;

/// <summary>One try of a stage. The simulator's player makes the moves; items and continues are used when the goal is near.</summary>
public sealed class BoardPlay(Player player)
{
    private const int LastMoves = 3, MostItems = 2, MostContinuesBought = 2, FewSwaps = 4;

    /// <summary>The share of the goals that may be left for a loss to feel narrow.</summary>
    private const double Near = 0.25;

    private readonly AutoPlayer moves = new();
    private readonly BoardWatch watch = new(SceneWorld.Current.Clock);
    private int itemsUsed, continuesBought;
    private double nextMoveAt;

    private static PuzzleStageManager Stage => PuzzleStageManager.Instance;

    private static bool IsTimed => Stage.CurrentStage!.limitType == LimitType.Time;

    private static int SecondsPerMove => GameTableManager.Instance.SystemConf!.exchangeTime;

    private static bool IsNear => Stage.CurrentScroller!.IsLastPhase() && Stage.CurrentScore.TryGoalCollectBlocks(out var goals, onlyUnfinished: false)
        && goals!.Average(static goal => Math.Max(0, 1 - (double)Stage.CurrentScore.GetCollectBlockAmount(goal.collect, goal.isBase) / goal.amount)) <= Near;

    private static int ContinuePrice
    {
        get
        {
            var events = CachingManager.Instance.Events;
            bool isOnOffer = Stage.ContinueCount == 0 && events.IsOpenedEvent(LimitedEvent.CONTINUE) > 0;
            if (isOnOffer)
                return events.GetEventMasterData(LimitedEvent.CONTINUE)!.param2;
            return GameTableManager.Instance.ContentsConf!.continueCost![Stage.ContinueCount];
        }
    }

    private Hand Hand => player.Hand;

    /// <summary>Plays until the result window is shown, or until the player gives up.</summary>
    public bool Win()
    {
        for (watch.Restart(); Hand.Shown<UIWindowGameResultBase>() is null; Hand.Hop())
        {
            if (watch.IsOverdue)
                Assert.Fail($"Stage {Stage.LastSelectedStage} is stuck: {Stage.CurrentStageState}, {Hand.Top?.GetType().Name}.");
            if (TutorialManager.Instance.IsTutorialPlay())
                Hand.Escape();
            else if (Hand.Shown<UIMissionContinuePopup>() is not { } offer)
                Act();
            else if (!Continue(offer))
                return false;
        }

        return true;
    }

    private void Act()
    {
        if (Stage is not { CurrentStageState: StageState.Started, CurrentlyHandleInput: true, CurrentPhaseBoard: { } board })
            return;

        watch.Look(board);
        if (!watch.IsAtRest || !Stage.IsSkillActionAble() || !SkillManager.Instance.CanSkillUse() || Hand.Now < nextMoveAt)
            return;
        if (!UseItem(board) && !moves.Play(board))
            return;

        watch.Restart();
        if (IsTimed)
            nextMoveAt = Hand.Now + SecondsPerMove;
    }

    private bool UseItem(PuzzleBoard board)
    {
        int movesLeft = IsTimed ? Stage.CurrentLimit / SecondsPerMove : Stage.CurrentLimit;
        if (movesLeft > LastMoves || itemsUsed == MostItems || !IsNear)
            return false;

        bool isCramped = board.CurrentSuggest!.GetMatchableColorSwaps().Count <= FewSwaps && itemsUsed == 0;
        int item = isCramped && Goods.Held(Goods.Shuffle) > 0 ? Goods.Shuffle : new[] { Goods.Dynamite, Goods.Hammer }.MaxBy(Goods.Held);
        if (Goods.Held(item) == 0)
            return false;

        itemsUsed++;
        int place = Array.IndexOf(GameTableManager.Instance.ContentsConf!.ingamestageitem!, item);
        SceneWorld.Current.Find<UIWindowStageScreen>()!.mItems[place].OnClickButton();
        if (item != Goods.Shuffle)
            Aim(board);
        while (!SkillManager.Instance.CanSkillUse() && !watch.IsOverdue)
            Hand.Hop();
        player.Book(Source.Items);
        return true;
    }

    private void Aim(PuzzleBoard board)
    {
        Hand.Until(static () => Stage.CurrentBoosterState is not null);
        var aim = Stage.CurrentBoosterState!;
        var worth = new HitWorth();
        worth.Look(board);
        var target = PuzzleTileGrid.BlockLayerTypes.ToArray().SelectMany(layer => board.GetLayer(layer) ?? []).Where(aim.InputAvaliave).MaxBy(worth.Of)!;

        // The first tap picks the piece, and the second fires.
        aim.OnInput(target);
        aim.OnInput(target);
    }

    private bool Continue(UIMissionContinuePopup offer)
    {
        bool isWanted = IsNear && offer.mBtnYes!.Active && continuesBought < MostContinuesBought;
        if (isWanted && player.Habits.WatchesAds && offer.mObjAd!.Active)
        {
            player.WatchAd(offer.OnClickContinueAd);
            return true;
        }

        if (isWanted && Goods.Held(Goods.Diamond) >= ContinuePrice)
        {
            offer.OnClickOkeyEvent();
            player.Book(Source.Continues);
            player.Diary.ContinuesBought++;
            continuesBought++;
            return true;
        }

        if (isWanted)
            player.Diary.ContinuesTooDear++;
        offer.OnClickNoEvent();
        Hand.Shown<UIWindowDialogStageEventCacel>()?.OnConfirmClick();
        return false;
    }
}
