/*
 * Swaps pieces for other blocks in two steps. SetResolveData picks the pieces, the named cells
 * first and then random ones of the listed blocks, and draws the new block for each at once;
 * Resolve later hands the finished pairs to the board. Both kinds of pick go through Add, which
 * keeps mReplaceTiles free of duplicates and of pieces without a replacement. The list isn't
 * cleared between calls, so a second choice would add to the first.
 */
using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Turns pieces into other blocks.</summary>
public sealed class ReplaceBooster : Booster
{
    private readonly List<(Tile Tile, int Block)> mReplaceTiles = [];

    public IEnumerable<Tile> mReplaceTileObjects => mReplaceTiles.Select(static pair => pair.Tile);

    /// <param name="effectIndex">The effect on each piece that is replaced.</param>
    public void SetResolveData(PuzzleBoard board, in ReplaceData replaceData, int effectIndex)
    {
        var blocks = new Blocks(board, replaceData);
        // The count doesn't limit the cells: with five usable cells and a replaceCount of 3, five
        // pieces are replaced and the loop below adds none.
        foreach (int cell in replaceData.tileIndx ?? [])
            if (board.CurrentLevel?.GetCoordToXY(cell) is var (x, y) && board.GetCenterAvailableTile(x, y) is { } tile)
                Add(tile, blocks, effectIndex);

        var left = (replaceData.blockIndex ?? []).SelectMany(board.CollectTopLayerTilesByID).Except(mReplaceTileObjects).ToList();
        while (mReplaceTiles.Count < replaceData.replaceCount && left.Count > 0)
        {
            var drawn = left.GetRandomItem()!;
            // A piece leaves the candidates even if Add refuses it, so the loop ends when nothing
            // can be drawn for the rest.
            left.Remove(drawn);
            Add(drawn, blocks, effectIndex);
        }
    }

    /// <summary>Where the chosen pieces are in the world.</summary>
    public List<Vector3> GetReplaceTilePostion() => mReplaceTiles.ConvertAll(static pair => pair.Tile.Node.Position);

    public void Resolve(PuzzleBoard board, Action? callback)
    {
        if (mReplaceTiles.Count == 0)
            callback?.Invoke();
        else
            board.ReplaceGeneratedBooster(mReplaceTiles, ActionDelay, callback);
    }

    private void Add(Tile tile, Blocks blocks, int effectIndex)
    {
        if (mReplaceTiles.Exists(pair => pair.Tile == tile))
            return;

        int block = blocks.Draw(tile);
        if (block <= 0)
            return;
        tile.SetDamageEffect(effectIndex);
        mReplaceTiles.Add((tile, block));
    }

    /// <summary>The blocks that a piece may become.</summary>
    private sealed class Blocks(PuzzleBoard board, ReplaceData data)
    {
        /// <summary>
        /// Distinct is needed because ToDictionary throws on a repeated key.
        /// </summary>
        private readonly Dictionary<BlockType, List<int>> byType = (data.replaceTypeArray ?? []).Distinct().ToDictionary(static type => type,
            type => type == BlockType.Normal ? board.CurrentLevel?.GetAvailableColorIndies() ?? [] : GameTableManager.Instance.GetBlockIndexByType(type));

        /// <summary>Returns a random block for the piece, 0 for none.</summary>
        public int Draw(Tile tile)
        {
            // Named blocks apply whatever the piece's type, and zeros are dropped: [0, 7] gives 7
            // each time, while [0] gives 0 and Add skips the piece.
            int[] blocks = data.actionId is { Length: > 0 } named
                ? Array.FindAll(named, static block => block != 0)
                : [.. byType.GetValueOrDefault(tile.GetBlockType(), []).Where(block => block != tile.BlockID)];
            return blocks.GetRandomItem();
        }
    }
}
