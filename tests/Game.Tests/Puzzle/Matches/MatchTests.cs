using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Matches;

public sealed class MatchTests : BoardTest
{
    /// <summary>Lists the matches as "shape cells special@cell", the special as its letter and "-" for none.</summary>
    private string Matches() => string.Join(", ", Board.DetectMatchesFromLevel().Select(Describe));

    private string Describe(Match match) =>
        $"{match.matchType} {string.Join(' ', match.tileObjects.Select(tile => $"{tile.mX}{tile.mY}"))}"
        + $" {(match.IsMatchCompleted() ? Blocks.Letter(match.matchBlock) : '-')}@{match.centerX}{match.centerY}";

    [Fact]
    public void The_detectors_of_a_reshuffle_take_whole_runs()
    {
        Open("RRRRRRR\nRGBGBGB\nRBGBGBG");
        var grid = new MatchGrid();
        Board.CurrentPuzzleGrid!.Read(grid);
        Assert.Equal(7, Assert.Single(new HorizontalRegenMatchDetector().DetectMatches(Board, grid)).tileObjects.Count);
        Assert.Equal("Vertical 00 01 02 -@01", Describe(Assert.Single(new VerticalRegenMatchDetector().DetectMatches(Board, grid))));
    }

    [Theory]
    [InlineData("R R R R G", "h")]
    [InlineData("R R R1 R G", "-")]
    public void They_too_make_no_special_of_a_shield(string rows, string special)
    {
        Open(rows);
        var grid = new MatchGrid();
        Board.CurrentPuzzleGrid!.Read(grid);
        Assert.Equal($"Horizontal 00 10 20 30 {special}@20", Describe(Assert.Single(new HorizontalRegenMatchDetector().DetectMatches(Board, grid))));
    }

    [Theory]
    [InlineData("GBR\nBGY", "")]
    [InlineData("RRRG", "Horizontal 00 10 20 -@10")]
    [InlineData("RRRRG", "Horizontal 00 10 20 30 h@20")]
    [InlineData("RRRRRRRR", "Horizontal 00 10 20 30 40 a@20, Horizontal 50 60 70 -@60")]
    [InlineData("RRRRRR", "Horizontal 00 10 20 30 40 a@20")]
    [InlineData("RG\nRB\nRG\nRB\nRG\nGB", "Vertical 00 01 02 03 04 b@02")]
    [InlineData("RRR\nRRG\nGBG", "Square 00 10 11 01 m@00")]
    [InlineData("RRG\nBGR", "")]
    [InlineData("GRG\nRRR\nGRG", "TShape 11 01 21 12 10 t@11")]
    [InlineData("GGR\nRRR\nGGR", "TShape 01 11 21 20 22 t@21")]
    [InlineData("RRR\nGRB\nBRG", "TShape 10 00 20 11 12 t@10")]
    [InlineData("BRG\nGRB\nRRR", "TShape 12 02 22 11 10 t@12")]
    [InlineData("RGB\nRBG\nRRR", "LShape 02 12 22 01 00 l@02")]
    [InlineData("RRRGB\nGBRBG\nBGRGB", "LShape 20 10 00 21 22 l@20")]
    [InlineData("RRRRR\nGGRGB\nBGRBG", "Horizontal 00 10 20 30 40 a@20")]
    [InlineData("RRRRB\nRGGBG\nRBBGB", "LShape 00 10 20 01 02 l@00")]
    public void The_best_shape_matches(string rows, string expected)
    {
        Open(rows);

        Assert.Equal(expected, Matches());
    }

    [Fact]
    public void Of_equal_priorities_the_shape_that_is_looked_for_first_stays()
    {
        Blocks.Rules.Clear();
        Open("RRR\nGRB\nBRG");

        Assert.Equal("TShape 10 00 20 11 12 -@10", Matches());
    }

    [Fact]
    public void A_shield_keeps_the_special_away()
    {
        Open("R R R1 R G");

        Assert.Equal("Horizontal 00 10 20 30 -@20", Matches());
        Assert.Equal(-1, Board.DetectMatchesFromLevel()[0].priority);
    }

    [Fact]
    public void Covers_hide_a_piece_or_turn_the_special_away()
    {
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Add('K', TestBlocks.Cover() with { matchCheck = 0 });
        Open(Read("RRRRG\nBBBBG").Put(Blocks, TileLayer.Upper, "..I..\n..K.."));

        var match = Board.DetectMatchesFromLevel().Single();

        Assert.Equal("Horizontal 00 10 20 30 h@10", Describe(match));
        Assert.Same(Piece(3, 0), match.LastTile());
        match.ShowMatchFX();
        Assert.Equal([false, false, true, false, true], Enumerable.Range(0, 5).Select(x => Piece(x, 0).IsAvailable()));
    }

    [Fact]
    public void The_special_comes_where_the_player_moved()
    {
        var level = Open("RRRRG\nGGBGG\nBGGGB\nGBGBG\nBBGBB").CurrentLevel!;
        var (run, shape) = (Board.DetectMatchesFromLevel()[1], Board.DetectMatchesFromLevel()[0]);

        run.SetMatchPosition(level, [level.GetCoord(1, 1), level.GetCoord(1, 0), level.GetCoord(3, 0)]);
        shape.SetMatchPosition(level, [level.GetCoord(2, 4)]);

        Assert.Equal("Horizontal 00 10 20 30 h@10", Describe(run));
        Assert.Equal("TShape 22 12 32 23 24 t@22", Describe(shape));
    }

    [Fact]
    public void Matched_pieces_are_marked()
    {
        Open("RRRG");

        Assert.True(Board.IsDetectMatches());
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(x => Piece(x, 0).HasFlag(TileFlags.Matching)));
    }

    [Fact]
    public void A_higher_match_takes_the_place_of_all_that_it_meets()
    {
        Open("RRR\nGGG");
        var tiles = Board.CenterLayer!;
        Match row = Of(1, 0, 1, 2), other = Of(2, 3, 4, 5), across = Of(2, 2, 3), late = Of(2, 0, 3);
        List<Match> kept = [];

        kept.AddMatches([row, other]);
        kept.AddMatches([across]);
        Assert.Equal([row, other], kept);
        across.priority = 3;
        kept.AddMatches([across, late]);
        Assert.Equal([across], kept);

        Match Of(int priority, params int[] cells)
        {
            var match = new Match(BlockMatchType.Horizontal) { priority = priority };
            foreach (int cell in cells)
                match.AddTile(tiles[cell]);
            return match;
        }
    }
}
