using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class GoalTests : BoardTest
{
    private GameState State => Stage.CurrentScore;

    /// <summary>Opens a board for each phase and takes over their goals, as the stage does.</summary>
    private void Begin(params Goal[][] phases)
    {
        for (int i = 0; i < phases.Length; i++)
        {
            var level = Read("RGB\nGRY");
            (level.id, level.goals) = (i + 1, [.. phases[i]]);
            Open(level);
        }

        Stage.CurrentScroller!.CurrentPhaseNum = 1;
        State.Reset();
        CountGoals();
    }

    private void Count(char letter, int times)
    {
        var row = Blocks.Rows.Find(row => row.index == Blocks[letter]);
        for (int i = 0; i < times; i++)
            State.GoalCollectCount(row.index, row.baseID);
    }

    private CollectColorBlockGoal Collect(char letter, int amount) => new() { collect = Blocks[letter], amount = amount };

    private bool Wants(char letter)
    {
        var row = Blocks.Rows.Find(row => row.index == Blocks[letter]);
        return State.TryGoalCollectable(row.baseID, row.index, out _);
    }

    [Fact]
    public void Each_phase_counts_what_its_own_goals_ask_for()
    {
        Begin([Collect('R', 2), Collect('R', 9), Collect('G', 0)], [Collect('R', 4), Collect('B', 1)], [Collect('R', 6)]);

        Count('R', 2);
        Count('B', 5);
        Assert.Equal((2, 0), (State.GetCollectBlockAmount(Blocks['R'], true), State.GetCollectBlockAmount(Blocks['B'], true)));
        Assert.False(State.CheckCollectGoalsComplete(Board.CurrentLevel!)); // the second goal for R, and one G at least
        Assert.True(Wants('R'));
        Count('R', 1);
        Assert.False(Wants('R'));
        Assert.False(Wants('B'));
        Count('G', 1);
        Assert.False(State.TryGoalCollectBlocks(out _, onlyUnfinished: true));

        Stage.CurrentScroller!.CurrentPhaseNum = 2;
        Assert.Equal(0, State.GetCollectBlockAmount(Blocks['R'], true));
        Count('R', 3);
        Assert.Equal(2 + 3, State.GetTotalCollectBlockAmount(Blocks['R'], true));
        Count('R', 9);
        Assert.Equal(2 + 4 + 6, State.GetTotalCollectBlockAmount(Blocks['R'], true));
        Assert.True(State.TryGoalCollectBlocks(out var left, onlyUnfinished: true));
        Assert.Equal(Blocks['B'], Assert.Single(left!).collect);
    }

    [Fact]
    public void Families_count_together_unless_a_goal_names_a_block()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Blocks.Add('D', TestBlocks.Obstacle() with { baseID = Blocks['C'] });
        Begin([Collect('C', 5), Collect('D', 1)]);
        State.TryGoalCollectable(Blocks['C'], Blocks['D'], out var own);
        Assert.Equal(Blocks['D'], own!.collect);

        Board.CurrentLevel!.goals.RemoveAt(1);
        State.Reset();
        State.InitLevel(Stage.CurrentScroller);
        Count('D', 2);
        Count('C', 1);
        Assert.Equal(3, State.GetCollectBlockAmount(Blocks['C'], true));
        Assert.True(State.TryGoalCollectable(Blocks['C'], Blocks['D'], out var family));
        Assert.Equal(Blocks['C'], family!.collect);
    }

    [Fact]
    public void A_saved_state_goes_on_counting()
    {
        Begin([Collect('R', 5)]);
        Count('R', 2);
        State.score = 70;
        var saved = new GameState();
        State.SaveCrashGameStateData(saved);
        State.Reset();
        State.InitLevel(Stage.CurrentScroller);
        Assert.Equal(0, State.GetCollectBlockAmount(Blocks['R'], true));

        State.LoadCrashGameStateDataFromCache(saved);
        Count('R', 1);
        Assert.Equal((70, 3), (State.score, State.GetCollectBlockAmount(Blocks['R'], true)));
    }

    [Theory]
    [InlineData(false, """
        . . . G
        B . Y Y
        G B B G
        """)]
    [InlineData(true, """
        . . . G
        B B Y Y
        G g B G
        """)]
    public void A_move_brings_a_block_to_its_post(bool postElsewhere, string settled)
    {
        Blocks.Add('g', GoalBlock);
        var level = Read("""
            B B Y G
            G g B Y
            R R G R
            """);
        level.goals = [new CollectObstacleBlockGoal { collect = Blocks['g'], amount = 1 }];
        if (postElsewhere)
            level.goalposts = [0];
        Play(level);
        CountGoals();

        Drag(3, 2, 2, 2);
        Settle();

        Shows(settled);
        Assert.Equal(!postElsewhere, Stage.IsGoalsComplete());
        Assert.Equal(postElsewhere ? 30 : 130, State.score);
    }

    /// <summary>No new ones fall in, so a goal that asks for all of them needs each, whatever becomes of it.</summary>
    [Fact]
    public void Chameleons_that_become_other_blocks_count()
    {
        const int gift = 1030, all = 18;
        UseContent();
        Blocks['g'] = gift;
        var level = Read("""
            N N N N N N N
            N g N N N a t
            N N N N N N N
            """);
        level.goals = [Collect('N', all)];
        Open(level);
        CountGoals();

        Board.DestroyTile(Piece(1, 1), isScore: true);
        Adds();
        var item = new ReplaceBooster();
        item.SetResolveData(Board, new(null, 1, null, [Blocks['N']], [Blocks['h']]), effectIndex: 0);
        item.Resolve(Board, callback: null);
        Settle();
        Adds();
        Drag(5, 1, 6, 1);
        Settle();
        Adds();

        void Adds()
        {
            int left = Picture().Count(static letter => letter == 'N');
            Assert.Equal(all, State.GetCollectBlockAmount(Blocks['N'], isBase: true) + left);
        }
    }

    [Fact]
    public void A_covered_block_is_not_collected()
    {
        Blocks.Add('g', GoalBlock);
        Blocks.Add('K', TestBlocks.Cover());
        Open(Read("RRGR\ngBgB").Put(Blocks, TileLayer.Upper, "....\nK..."));

        Assert.True(Board.HandleCollectResolves(false));
        Shows("RRGR\ngB.B");
        Assert.False(Board.HandleCollectResolves(false));
    }

    [Theory]
    [InlineData(0, 5, 6, 5, 3)]
    [InlineData(0, 0, 6, 6, 4)]
    [InlineData(1, 5, 6, 0, 0)]
    [InlineData(0, 0, 0, 0, 0)]
    public void An_open_event_marks_blocks(int eventStart, int florist, int waffle, int chosen, int marks)
    {
        Files["config_FE.csv"] = $"index,keyword,value\n1,eventStart,{eventStart}\n";
        Files["e_block_collect.csv"] = """
            index,blockColors,eventFx,eventSprite,placementCount,spawnRate
            5,{Red},0,mark,3,0
            6,"{Red,Green}",0,mark,4,0
            """;
        (Services.OpenEvents[CollectEvent.Florist], Services.OpenEvents[CollectEvent.Waffle]) = (florist, waffle);
        Tables.LoadContentEventTable();
        Open("RRGR\nGGBR\nBYRB");

        Assert.Equal(chosen, Board.CurrentCollectEventId);
        var marked = Board.CenterLayer!.OfType<ColorBlock>().Where(block => block.IsValidCollectEvent()).ToList();
        Assert.Equal(marks, marked.Count);
        Assert.All(marked, block => Assert.Contains(Blocks.Letter(block.BlockID), chosen == 5 ? "R" : "RG"));

        Board.OnEndGame(true);
        Assert.DoesNotContain(marked, block => block.IsValidCollectEvent());
    }

    private static BlockData GoalBlock => TestBlocks.Obstacle(sub: BlockSubType.GoalCollect) with { moveCheck = 1, nearExplodeMatch = BlockColor.None };
}
