using System.Numerics;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class FlightTests : BoardTest
{
    private const string Rows = """
        RGBYRGB
        GRYBGRY
        RGBYRGB
        GRYBGRY
        RGRRGGY
        """;

    private int arrived;

    private GuidedMovement Fly(Tile tile, int x, int y, bool bow)
    {
        var flight = tile.Node.GetOrAdd<GuidedMovement>();
        flight.Move(Board.GetTilePos(x, y)!.Value, bow, () => arrived++, BlockAnchor.Bottom);
        return flight;
    }

    [Theory]
    [InlineData(6, 0, true)]
    [InlineData(0, 0, true)]
    [InlineData(3, 4, false)]
    [InlineData(2, 4, true)]
    public void A_piece_finds_its_goal_and_its_object_stays(int x, int y, bool bow)
    {
        UseContent();
        Open(Rows);
        var tile = Piece(3, 3);
        var (body, home) = (tile.Animator!.Node, tile.Node.Position);

        Fly(tile, x, y, bow);
        Seconds(0.25);
        Assert.Equal(0, arrived);
        Seconds(1);

        Assert.Equal(1, arrived);
        Assert.Equal(home, tile.Node.Position);
        Assert.True(Vector3.Distance(body.Position, Board.GetTilePos(x, y)!.Value) < 77);
    }

    [Fact]
    public void A_piece_that_goes_on_its_way_counts_as_arrived()
    {
        Open(Rows);
        Fly(Piece(0, 4), 6, 0, bow: true);
        Seconds(0.05);
        Piece(0, 4).Reset();

        Assert.Equal(1, arrived);
    }
}
