using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Tries to make a move on the board as it begins, without building it.</summary>
internal sealed class StartBoard(Level level)
{
    private const int Draws = 20;

    private readonly MatchGrid grid = new();

    /// <summary>Random colours are drawn several times: the game, too, draws until there is a move.</summary>
    public bool HasMove()
    {
        var search = new MoveSearch(grid, new MatchProbe(grid));
        var random = new Random(1);
        for (int i = 0; i < Draws; i++)
        {
            Fill(random);
            search.Search();
            if (search.Moves.Count > 0)
                return true;
        }

        return false;
    }

    private void Fill(Random random)
    {
        grid.Clear(level.width, level.height);
        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
            {
                var cell = level.IsHole(x, y) ? CellTraits.Hole : CellTraits.None;
                if (Block(TileLayer.Upper, x, y) is { } cover)
                    cell |= (cover.moveCheck == 1 ? 0 : CellTraits.Held)
                        | (cover.matchCheck == 1 ? 0 : CellTraits.Covered)
                        | (cover.sub == BlockSubType.LockTransform ? CellTraits.Lock : 0);
                if (Block(TileLayer.Column, x, y) is not null)
                    cell |= CellTraits.WallRight;
                if (Block(TileLayer.Row, x, y) is not null)
                    cell |= CellTraits.WallBelow;
                grid.SetCell(x, y, cell);

                if (Block(TileLayer.Center, x, y) is { } block)
                    grid[x, y] = Piece(block, level.GetTile(TileLayer.Center, x, y), random);
            }
    }

    private BlockData? Block(TileLayer layer, int x, int y) =>
        level.GetTile(layer, x, y) is { } tile ? GameTableManager.Instance.GetBlockData(tile.index) : null;

    private GridPiece Piece(in BlockData block, LevelTile? tile, Random random)
    {
        var traits = PieceTraits.Present;
        if (block.moveCheck == 1)
            traits |= PieceTraits.Moves;
        if (block.matchCheck == 1)
            traits |= PieceTraits.Matches;
        if (block.type is BlockType.Special or BlockType.Rainbow)
            traits |= PieceTraits.Special;
        if (block.selectExplodeCheck == 1)
            traits |= PieceTraits.Taps;
        var color = tile.IsRandomTileColor() ? level.availableColors[random.Next(level.availableColors.Count)] : block.color;
        return new(color, traits, block.index, block.baseID);
    }
}
