using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Tools.Simulator;

namespace Brambello.Game.Tests.Tools.Simulator;

public sealed class GoalPieceTests : SimulatorTest
{
    private const int PlaysOfEach = 300;

    /// <summary>A piece that leaves a board without counting makes the stage unwinnable, and the game would go on selling moves there.</summary>
    [Fact(Explicit = true)]
    public void No_stage_loses_pieces_that_its_goals_need()
    {
        int played = 0, first = GameTableManager.Instance.GetStartStage(), last = GameTableManager.Instance.GetNormalMaxStage();
        List<string> missing = [];
        Host.IsMeasuring = true;
        Host.PlayFinished.Add(play =>
        {
            played++;
            var task = Host.GetRunningTask()!;
            if (!play.Won)
                missing.AddRange(OutOfReach(task.CurrentPhaseBoard!).Select(goal => $"{task.LastSelectedStage}: {goal}"));
        });
        for (int stage = first; stage <= last; stage++)
        {
            Host.mPSimulateTasks.Clear();
            AddTask(PlaysOfEach, StageStepType.Single, stage);
            PlayAll();
        }

        Assert.Equal(PlaysOfEach * (last - first + 1), played);
        Assert.Empty(missing);
    }

    /// <summary>Lists goals that ask for more pieces than are left. All pieces of a goal have to stand on the board at first: else more may come.</summary>
    private static IEnumerable<CollectBlockGoal> OutOfReach(PuzzleBoard board)
    {
        var level = board.CurrentLevel!;
        var left = PuzzleTileGrid.AllLayerTypes.SelectMany(layer => board.GetLayer(layer) ?? []).OfType<Tile>().ToHashSet();
        foreach (var goal in level.goals.OfType<CollectBlockGoal>().Where(static goal => goal is not DestroyAllProliferationGoal))
        {
            int family = FamilyOf(goal.collect);
            int first = level.tileLayers.Values.SelectMany(static tiles => tiles)
                .Count(tile => tile is not (null or ColorTile) && FamilyOf(tile.index) == family);
            int wanted = goal.amount - board.CurrentGameState!.GetCollectBlockAmount(goal.collect, goal.isBase);
            if (first >= goal.amount && left.Count(tile => tile.BaseID == family) < wanted)
                yield return goal;
        }
    }

    private static int FamilyOf(int block) => GameTableManager.Instance.GetBlockData(block)?.baseID ?? 0;
}
