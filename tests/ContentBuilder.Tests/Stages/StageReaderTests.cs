using Brambello.ContentBuilder.Stages;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tests.Stages;

public sealed class StageReaderTests : IDisposable
{
    private const string Board = """
          board
            R R G B
            G G R Y
            B Y B Y
            r r r r
        """;

    private readonly string file = Path.GetTempFileName();
    private readonly StageReader reader = new(Path.Combine(RealContent.Folder, "stages/common.txt"), Path.Combine(RealContent.Folder, "tables"));

    public void Dispose()
    {
        reader.Dispose();
        File.Delete(file);
    }

    private Stage Read(string text)
    {
        File.WriteAllText(file, text);
        return reader.Read(file);
    }

    [Fact]
    public void A_mistake_in_the_table_of_pieces_is_told_there()
    {
        string tables = Directory.CreateTempSubdirectory("tables").FullName, pieces = Path.Combine(tables, "block.csv");
        File.WriteAllText(pieces, "index,type\n5,Normal\n6,Banana\n");

        var mistake = Assert.Throws<StageException>(() => new StageReader(Path.Combine(RealContent.Folder, "stages/common.txt"), tables));

        Assert.Equal((pieces, 3), (mistake.File, mistake.Line));
        Directory.Delete(tables, recursive: true);
    }

    [Fact]
    public void A_text_becomes_rows_and_levels()
    {
        var stage = Read("""
            stage 417 boss    # a comment
            limit 24 moves
            stars 100 200 300
            legend
              c crate hits 2 shield 1
            phase
              colours R G B40 Y
              goal c all
              board
                # R R G
                r c R .
                r r r c
              under
                . . . .
                . . . .
                . . . .
            phase
              colours R G B
              goal R 9
              board
                RRGR
            """);

        Assert.Equal((10417, LimitType.Moves, 24), (stage.Row.index, stage.Row.limitType, stage.Row.limitValue));
        Assert.Equal([100, 200, 300], stage.Row.starScore!);
        Assert.Equal([4171, 4172], stage.Map.mapId!);
        Assert.Equal(1, stage.Map.bossStage);
        var level = stage.Levels[0];
        Assert.True(level.IsHole(0, 0));
        Assert.Null(level.GetTile(TileLayer.Center, 3, 1));
        Assert.Equal(BlockColor.Random, ((ColorTile)level.GetTile(TileLayer.Center, 0, 1)!).color);
        Assert.Equal((1011, 1), (level.GetTile(TileLayer.Center, 1, 1)!.index, level.GetTile(TileLayer.Center, 1, 1)!.shield));
        Assert.Equal((1010, 2), (((CollectObstacleBlockGoal)level.goals[0]).collect, ((CollectObstacleBlockGoal)level.goals[0]).amount));
        Assert.Equal((20, 40), (level.availableProbs[BlockColor.Red], level.availableProbs[BlockColor.Blue]));
        Assert.Equal([4, 1, 2, 3], level.spawnerGroups[1]);
    }

    [Theory]
    [InlineData("goal crate 1", 5, "there are 0")]
    [InlineData("goal R 5\n  goal R 6", 6, "same piece")]
    [InlineData("goal nowhere 5", 5, "no piece nowhere")]
    [InlineData("", 3, "without a goal")]
    [InlineData("goal P 5", 5, "there are 0")]
    [InlineData("goal R 5\n  posts 4,0", 6, "4,0 is no cell")]
    [InlineData("goal R 5\n  posts 0,3\n  posts 1,3", 7, "one \"posts\"")]
    [InlineData("goal R 5\n  over\n    . . .", 6, "1 rows instead of 4")]
    [InlineData("goal R 5\n  spawner mix 1 Y with G 3,3", 3, "begin with a match at 3,3")]
    public void A_mistake_is_told_with_its_line(string lines, int line, string message)
    {
        var mistake = Assert.Throws<StageException>(() => Read($"stage 1\nlimit 9 moves\nphase\n  colours R G B Y\n  {lines}\n{Board}"));
        Assert.Contains(message, mistake.Message);
        Assert.Equal(line, mistake.Line);
    }

    [Theory]
    [InlineData("limit 8 moves", 3, "one \"limit\"")]
    [InlineData("legend\n  c crate\n  c nest", 5, "explained already")]
    public void What_stands_twice_is_refused(string lines, int line, string message)
    {
        var mistake = Assert.Throws<StageException>(() => Read($"stage 1\nlimit 9 moves\n{lines}\nphase\n  colours R G B Y\n  goal R 5\n{Board}"));
        Assert.Contains(message, mistake.Message);
        Assert.Equal(line, mistake.Line);
    }

    [Fact]
    public void A_misspelt_line_of_the_common_text_is_told_there()
    {
        File.WriteAllText(file, "heart 1\nrewrd 150 10\n");
        var mistake = Assert.Throws<StageException>(() => new StageReader(file, Path.Combine(RealContent.Folder, "tables")));
        Assert.Equal((file, 2), (mistake.File, mistake.Line));
    }

    [Fact]
    public void A_merge_conflict_in_the_played_stages_is_told_there()
    {
        File.WriteAllText(file, "stage,fingerprint,won,star1,star2,star3\n1,ab,90,1,2,3\n<<<<<<< HEAD\n");
        Assert.Equal(3, Assert.Throws<StageException>(() => PlayedStages.Read(file)).Line);
    }

    [Theory]
    [InlineData("R P", "Purple is not among")]
    [InlineData("RG\n    GR", "without a possible move")]
    [InlineData("RRGRr\n    r v r r r\n    r r r r r", "needs 2 x 2 free cells")]
    [InlineData("RRGRr\n    r r r r v\n    r r r r .", "reaches over the edge")]
    [InlineData("RRGRr\n    r n r r r", "nothing without its spawner")]
    [InlineData("RRGRi", "doesn't belong into")]
    [InlineData("rrRGR", "begin with a match at 2,0")]
    [InlineData("RRGRh.\n  over\n    ....l.", "no free shelter")]
    [InlineData("RRGRhr\n  over\n    ....ll", "no free shelter")]
    public void A_board_that_cannot_be_played_is_refused(string rows, string message)
    {
        const string Legend = "legend\n  v vending\n  n nest\n  i ice\n  h hedgehog\n  l leaves";
        var mistake = Assert.Throws<StageException>(() =>
            Read($"stage 1\nlimit 9 moves\n{Legend}\nphase\n  colours R G B\n  goal R 5\n  board\n    {rows}"));
        Assert.Contains(message, mistake.Message);
    }
}
