using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Finds the pieces of one kind on a board.</summary>
public abstract class TileCollector(PuzzleBoard board)
{
    protected PuzzleBoard mCurrentBoard => board;

    /// <summary>Listens to the events of a new level; the listeners end with the level.</summary>
    public virtual void AddListeners() { }

    /// <param name="completed">Whether to find only pieces that are ready to be collected, where that makes a difference.</param>
    public abstract List<Tile> Collect(bool completed);

    public virtual bool Resolve() => true;
}

/// <summary>Finds the pieces of one block, or of one family, on the layer of that block.</summary>
public sealed class EqualBlockCollector(PuzzleBoard board, int block, bool isBaseBlock) : TileCollector(board)
{
    private readonly TileLayer collectLayer = GameTableManager.Instance.GetBlockData(block)?.layer ?? TileLayer.Center;

    /// <summary>The number of pieces that it found last.</summary>
    public int CollectCount { get; private set; }

    public override List<Tile> Collect(bool completed)
    {
        var found = new List<Tile>();
        if (block != 0)
            foreach (var tile in mCurrentBoard.GetLayer(collectLayer) ?? [])
                if (tile.GetAvailableTile() is { } available && (isBaseBlock ? available.BaseID : available.BlockID) == block)
                    found.Add(available);
        CollectCount = found.Count;
        return found;
    }
}
