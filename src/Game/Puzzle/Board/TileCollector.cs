using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Finds the pieces of one kind on a board.</summary>
public abstract class TileCollector(PuzzleBoard board)
{
    protected PuzzleBoard mCurrentBoard => board;

    /// <summary>A level comes: what it listens to ends with it.</summary>
    public virtual void AddListeners() { }

    /// <param name="completed">Asks for those that are ready to be collected, where the kind knows the difference.</param>
    public abstract List<Tile> Collect(bool completed);

    public virtual bool Resolve() => true;
}

/// <summary>Finds the pieces of one block, or of one family, on the layer of that block.</summary>
public sealed class EqualBlockCollector(PuzzleBoard board, int block, bool isBaseBlock) : TileCollector(board)
{
    private readonly TileLayer collectLayer = GameTableManager.Instance.GetBlockData(block)?.layer ?? TileLayer.Center;

    /// <summary>How many it found the last time.</summary>
    public int CollectCount { get; private set; }

    public override List<Tile> Collect(bool completed)
    {
        var found = new List<Tile>();
        if (block != 0)
            foreach (var tile in mCurrentBoard.GetLayer(collectLayer) ?? [])
                if (tile.GetAvailableTile() is { } available && (isBaseBlock ? available.BaseID : available.BlockID) == block) found.Add(available);
        CollectCount = found.Count;
        return found;
    }
}
