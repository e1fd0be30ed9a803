using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>What two pieces do together when one is dragged onto the other. Made for one swap.</summary>
public abstract class Combo(Tile target, Tile dragged)
{
    protected Tile mTileA => target;
    protected Tile mTileB => dragged;

    /// <summary>Whether both pieces are seen to change places; else only the dragged one moves.</summary>
    public virtual bool IsSwapping() => true;

    /// <summary>Changes the grid. Returns true when the target moves to the dragged piece's cell, too.</summary>
    public virtual bool Swapping(PuzzleBoard board, int idxA, int idxB)
    {
        if (board.CurrentLevel is not { width: var width })
            return false;

        board.SetCenterTile(mTileB, idxA % width, idxA / width, coordinate: true);
        board.SetCenterTile(mTileA, idxB % width, idxB / width, coordinate: true);
        return IsSwapping();
    }

    /// <summary>Plays the combo when the dragged piece has arrived.</summary>
    public virtual void Resolve(PuzzleBoard board)
    {
        mTileA.SetHighlight(false);
        mTileB.SetHighlight(false);
    }
}

/// <summary>What the swap matches is made first; then the bomb explodes.</summary>
public sealed class SpecialBombWithColorCombo(Tile target, Tile dragged, SpecialBomb bomb, ColorBlock block) : Combo(target, dragged)
{
    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        board.ExplodeGeneratedSpecialCombo([bomb], [block.GetCoord(), bomb.GetCoord()]);
    }
}

/// <summary>Clears the colour of the block.</summary>
public sealed class RainbowBombWithColorCombo(Tile target, Tile dragged, RainbowBomb rainbow, ColorBlock block) : Combo(target, dragged)
{
    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        bool hasColor = block.color != BlockColor.None;
        if (hasColor)
            rainbow.SetMatchBlock(block);
        board.ExplodeGeneratedTiles(hasColor ? [rainbow] : [], delay: 0);
    }
}

/// <summary>The bomb is used up, and the rainbow makes many of its kind.</summary>
public sealed class RainbowBombWithSpecialBombCombo(Tile target, Tile dragged, RainbowBomb rainbow, SpecialBomb bomb) : Combo(target, dragged)
{
    public override bool IsSwapping() => false;

    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        // A rainbow that its shield saves has to be seen in the cell that the swap gave it.
        if (!rainbow.IsEmptyShield())
            rainbow.Node.LocalPosition = board.GetTilePos(rainbow.mX, rainbow.mY)!.Value;
        rainbow.SetMatchBlock(bomb);
        board.DestroyTile(bomb, isScore: true);
        board.ExplodeGeneratedTiles([rainbow], (float)GameplayConstants.TimeBetweenRainbowComboMatchGenDelay);
    }
}

/// <summary>Two specials become the block that the swap rules name for them; where they name none, both explode.</summary>
public sealed class SpecialBombCrossMatchCombo(Tile target, Tile dragged) : Combo(target, dragged)
{
    private const float LargeBombDelay = 0.4f;

    private int mMatchBlock;

    public override bool IsSwapping() => mMatchBlock == 0;

    public override bool Swapping(PuzzleBoard board, int idxA, int idxB)
    {
        mMatchBlock = GetMatchBlock();
        return IsSwapping() && base.Swapping(board, idxA, idxB);
    }

    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        if (IsSwapping())
        {
            board.ExplodeGeneratedTiles([mTileA, mTileB], delay: 0);
            return;
        }

        var (x, y) = (mTileA.mX, mTileA.mY);
        board.DestroyTile(mTileA, isScore: true);
        board.DestroyTile(mTileB, isScore: true);
        if (board.CreateTileFromIndex(x, y, mMatchBlock, group: 0, usePool: true, playSpawn: true) is not { } made || !made.IsGenExplode())
        {
            board.ExplodeGeneratedTiles([], delay: 0);
            return;
        }

        made.AddFlag(TileFlags.Exploding);
        if (made.GetBlockSubType() == BlockSubType.LargeBomb)
            board.ExplodeGeneratedRainbowCombo([made], LargeBombDelay, skipDelay: false);
        else
            board.ExplodeGeneratedTiles([made], delay: 0);
    }

    private int GetMatchBlock()
    {
        var tables = GameTableManager.Instance;
        List<int> pair = [mTileA.BlockID, mTileB.BlockID];
        foreach (var rule in tables.GetBlockMatchDatas(BlockMatchType.Swap) ?? [])
            if (tables.GetMatchBlockData(rule.index, pair) is { } block)
                return block.index;
        return 0;
    }
}

/// <summary>The bomb explodes where it was dragged to.</summary>
public sealed class SpecialBombWithObstacleCombo(Tile target, Tile dragged, SpecialBomb bomb) : Combo(target, dragged)
{
    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        board.ExplodeGeneratedTiles([bomb], delay: 0);
    }
}

/// <summary>The rainbow clears a random colour. The game doesn't use it yet.</summary>
public sealed class RainbowBombWithObstacleCombo(Tile target, Tile dragged, RainbowBomb rainbow) : Combo(target, dragged)
{
    public override void Resolve(PuzzleBoard board)
    {
        base.Resolve(board);
        rainbow.SetMatchBlock(null);
        board.ExplodeGeneratedTiles([rainbow], delay: 0);
    }
}
