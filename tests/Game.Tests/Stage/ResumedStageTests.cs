using Brambello.Engine.Hosting;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Tests.State;

namespace Brambello.Game.Tests.Stage;

public sealed class ResumedStageTests : StageTest
{
    private static readonly StageStartMsg FirstTry = new(StageModeType.Normal, FirstStage, specialDay: 0, adBoosterOn: 0, crashContinue: 0);

    private static CrashPuzzleDataManager Saved => CrashPuzzleDataManager.Instance;

    /// <summary>All that the game remembers of a stage is gone; what it wrote is there.</summary>
    private static void Kill()
    {
        Session.OnStageEnd();
        Session.OnExitScene();
        Run.Set(new CrashPuzzleDataManager());
        Run.Set(new QuestManager());
    }

    private void PlayTwoMoves()
    {
        Level("RRGYB\nBYRGY\nGBYBG", reds: 3);
        Level("RRGYB\nBYRGY\nGBYBG\nYGBYR", reds: 4);
        Enter();
        Settle();
        Swap(2, 1, 2, 0);
        Until(() => Screen.Phase == 2);
        Settle();
        Swap(2, 1, 2, 0);
        Settle();
        Seconds(0.5);
    }

    private int Collected => Session.CurrentScore.GetCollectBlockAmount(Blocks['R'], ((CollectBlockGoal)Board.CurrentLevel!.goals[0]).isBase);

    private static string Picture() => string.Join(' ', Board.CenterLayer!.Select(static tile => tile?.BlockID ?? 0));

    [Fact]
    public void A_stage_goes_on_where_the_game_was_killed()
    {
        PlayTwoMoves();
        var (board, score, hearts) = (Picture(), Screen.Score, Store.Items.GetItemCount((int)GoodsType.Heart));
        int collected = Collected;
        Assert.Equal(3, collected);
        Kill();

        Assert.True(Saved.LoadJsonCrashStageManager());
        Saved.SendPacketCrashStartStage();
        Session.OnEnterScene();
        Settle();
        Assert.Equal((board, score, 2, 8), (Picture(), Screen.Score, Screen.Phase, Screen.Limit));
        Assert.Equal((hearts, 8), (Store.Items.GetItemCount((int)GoodsType.Heart), LogManager.GetLogValue().GetLeftCount()));
        Assert.Equal(6, QuestManager.Instance.GetBlockData(Blocks['R']));
        Assert.Equal(collected, Collected);

        Session.RestartGame();
        Settle();
        Assert.Equal((1, 10, false), (Screen.Phase, Screen.Limit, Saved.IsCrashContinueStatus()));
        Assert.False(Saved.LoadJsonCrashStageManager());
    }

    /// <summary>A lost session can lead from the question to a beginner's account, whose lobby doesn't ask it.</summary>
    [Fact]
    public void A_stage_that_begins_before_the_question_is_answered_has_its_own_board()
    {
        PlayTwoMoves();
        Kill();
        Assert.True(Saved.LoadJsonCrashStageManager());
        Session.PayWhenBegun([], FirstTry);
        Session.OnEnterScene();
        Settle();
        Assert.Equal((1, 10), (Screen.Phase, Screen.Limit));
    }

    /// <summary>They are two files, and the game can be killed while it writes either.</summary>
    [Fact]
    public void A_stage_is_kept_with_its_price_or_not_at_all()
    {
        Level("RRGYB\nBYRGY\nGBYBG", reds: 3);
        Enter();
        var seen = new List<(long Hearts, bool CanGoOn)>();
        bool survived = false;
        for (int steps = 0; !survived; steps++)
        {
            Store.Items.AddItem((int)GoodsType.Heart, 5);
            Store.WriteGameCaching(changeId: true);
            new StageCachingFile().Delete();

            Session.PayWhenBegun([], FirstTry);
            Run.Set<SaveDisk>(new DyingDisk(steps));
            survived = Record.Exception(Session.StartGame) is not Killed;
            Run.Set(new SaveDisk());
            Kill();
            Store.ReadCaching();
            var kept = (Store.Items.GetItemCount((int)GoodsType.Heart), Saved.LoadJsonCrashStageManager());
            if (seen.LastOrDefault() != kept)
                seen.Add(kept);

            Run.Set(new CrashPuzzleDataManager());
            Session.OnEnterScene();
        }

        Assert.Equal([(5, false), (4, true)], seen);
    }

    [Fact]
    public void A_win_counts_also_when_the_game_is_killed_during_the_bonus()
    {
        Level("RRGYB\nBYRGY\nGBYBG", reds: 3);
        Enter();
        Settle();
        Swap(2, 1, 2, 0);
        Until(static () => Board.CurrentlyAwarding);
        Kill();

        Assert.True(Saved.LoadJsonCrashStageManager());
        Saved.SendPacketCrashStartStage();
        Session.OnEnterScene();
        Until(static () => Board.CurrentlyAwarding);
    }

    [Fact]
    public void A_stage_that_is_over_is_not_offered_again()
    {
        PlayTwoMoves();
        Session.OpenResultPopup(true, 0);
        Kill();
        Assert.False(Saved.LoadJsonCrashStageManager());
    }

    /// <summary>Its counts would go on in the new try, and an event would count them twice.</summary>
    [Fact]
    public void A_stage_that_was_begun_anew_is_not_offered_as_it_was()
    {
        PlayTwoMoves();
        new StageRestartMsg(StageModeType.Normal, FirstStage, specialDay: 0, adBoosterOn: 0).Send();
        Kill();
        Assert.False(Saved.LoadJsonCrashStageManager());
    }

    /// <summary>A new goal of any phase would never count. Files from before levels were noted can't tell.</summary>
    [Theory]
    [InlineData("10", true, false)]
    [InlineData("3", true, true)]
    [InlineData("10", false, true)]
    public void A_stage_whose_goals_were_patched_since_is_not_offered(string reds, bool notesLevels, bool isOffered)
    {
        PlayTwoMoves();
        Kill();
        Files["levels/1.json"] = Files["levels/1.json"].Replace("\"amount\": 3", $"\"amount\": {reds}");
        if (!notesLevels)
        {
            var file = StageCachingFile.Read()!;
            file.mCrashPuzzleCache.levels = "";
            file.Write();
        }

        Assert.Equal(isOffered, Saved.LoadJsonCrashStageManager());
    }

    /// <summary>It could never be won: after its board there would be no next one, nor would it be the last.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    public void A_stage_that_was_patched_since_is_not_offered(int phase, int level)
    {
        PlayTwoMoves();
        Kill();
        var file = StageCachingFile.Read()!;
        Assert.Equal((2, 2), (file.GetPhaseNum(), file.level.id));
        (file.mCrashPuzzleCache.CurrentPhaseNum, file.level.id) = (phase, level);
        file.Write();
        Assert.False(Saved.LoadJsonCrashStageManager());
    }

    /// <summary>A patch may have changed the week's stages, so that another one stands at the player's step.</summary>
    [Fact]
    public void An_interrupted_stage_of_the_challenge_stays_the_same()
    {
        Files["stage_special.csv"] = "index,stage,limitType,limitValue\n7,1,Moves,10";
        PlayTwoMoves();
        Kill();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        var file = StageCachingFile.Read()!;
        var saved = file.mCrashPuzzleCache;
        (saved.mLastSelectStageMode, saved.mLastSelectStage, saved.mSeasonChallenge) = (StageModeType.Challenge, 7, Store.Challenge.GetChallengeEndTime());
        file.Write();

        Assert.True(Saved.LoadJsonCrashStageManager());
        Saved.SendPacketCrashStartStage();
        Store.Stages.GetLastSelectStage(out var mode, out short stage);
        Assert.Equal((StageModeType.Challenge, 7), (mode, stage));
    }

    /// <summary>Else a killed game would give the diamonds back and keep the moves.</summary>
    [Fact]
    public void Bought_moves_are_only_kept_with_their_price()
    {
        Define<UIMissionContinuePopup>();
        Level("RRGYB\nBYRGY\nGBYBG", reds: 9);
        Enter(limit: 1);
        Store.Items.AddItem((int)GoodsType.Diamond, 50);
        Store.DirtyCaching();
        Settle();
        Swap(2, 1, 2, 0);
        Until(() => Windows.FindUIWindow<UIMissionContinuePopup>(active: true) is not null);
        Shown<UIMissionContinuePopup>().OnClickOkeyEvent();
        Settle();
        Seconds(0.5);
        Assert.Equal((5, 41L), (StageCachingFile.Read()!.mCrashPuzzleCache.CurrentLimit, GamePlayFile.Read()!.inventoryCache.diamond.diamond));
    }

    [Fact]
    public void The_first_stages_are_not_kept()
    {
        Settings["noticeLobbyOpen"] = "10003";
        PlayTwoMoves();
        Kill();
        Assert.False(Saved.LoadJsonCrashStageManager());
    }
}
