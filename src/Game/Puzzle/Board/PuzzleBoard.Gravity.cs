using System.Numerics;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// Falling, sliding, refilling, until the board has settled. A run computes all falls at once, one row per step, and then plays them;
/// a chain of runs goes on as long as something matches.
/// </summary>
public sealed partial class PuzzleBoard
{
    /// <summary>The seconds in which a piece falls by one cell.</summary>
    public const float gravitySpeed = 0.112f;

    private const float SlideTilt = 45;

    /// <summary>Seconds from the start of the run to the present step.</summary>
    private float fallingElapseTime;

    /// <summary>The rows, as bits, on which something has landed in this run: each plays its sound once.</summary>
    private ulong landedRows;

    /// <summary>Plays one run and then looks for matches, which start the next one.</summary>
    /// <param name="isPerformMove">Whether a move of the player began the chain.</param>
    public IEnumerator<Wait> ApplyGravityAsync(bool isPerformMove, float delay)
    {
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileRearrangingSync(this));
        if (!CurrentlyAwarding)
        {
            if (!HasPBCondition(PBCondiType.ApplyGravity))
                OnLevelStartRearrange(isPerformMove);
            if (HasGroupTiles())
                yield return Wait.For(HandleGroupTilesResolves());
        }

        using var held = Hold(PBCondiType.Rearranging);
        CurrentSuggest?.StopSuggestedMatch();
        yield return delay > 0 ? delay : Wait.Frame;
        yield return Wait.For(ApplyGravityInternal());
        if (!isPerformMove)
            CurrentSuggest?.OnDetectPossibleSwaps();
        if (CurrentlyAwarding)
        {
            RemovePBCondition(PBCondiType.ApplyGravity);
            yield break;
        }

        bool collected = HandleCollectResolves(isPerformMove: false);
        yield return Wait.For(HandleMatches(isHandleMatch: false, isPerformMove, matchCoordinate: null, (_, matched) =>
        {
            CurrentPuzzleStage?.UpdateCompliment(consecutiveCascades);
            if (!matched && collected)
                Start(ApplyGravityAsync(isPerformMove, delay: 0));
            else if (!matched)
                EndChain(isPerformMove);
            held.Dispose();
        }));
    }

    /// <summary>Does the same when nothing else rearranges the board any more.</summary>
    public IEnumerator<Wait> ApplyGravityWaitAsync(bool isPerformMove, float delay)
    {
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileRearrangingSync(this));
        yield return Wait.For(ApplyGravityAsync(isPerformMove, delay));
    }

    public void StartApplyGravityWaitAsync() => Start(ApplyGravityWaitAsync(isPerformMove: false, delay: 0));

    /// <summary>Asks for one more pass when the present move has settled.</summary>
    public void ReserveApplyGravity() => isReserveApplyGravity = true;

    /// <summary>Drops every piece without waiting for its fall.</summary>
    public void ApplyGravitySync()
    {
        CurrentSuggest?.StopSuggestedMatch();
        using (Hold(PBCondiType.Rearranging))
        {
            while (TileFallingRecursive())
            {
            }

            CurrentSuggest?.OnDetectPossibleSwaps();
        }
    }

    /// <summary>Lets a new piece come into its cell from above.</summary>
    public void MoveTileToCreatePosition(Tile tile)
    {
        var position = PositionOf(tile);
        tile.MoveSequenceKill(complete: false);
        if (CurrentlyAwardingSkiped)
        {
            tile.SetPosition(position);
            return;
        }

        tile.SetPosition(position + new Vector3(0, GetTileSize(), 0));
        tile.OnDropSpawning();
        tile.MoveSequenceCreate();
        tile.MoveSequence!.Insert(fallingElapseTime, Tween.Move(tile.Node, position, gravitySpeed, Curve.Linear).OnStart(tile.OnDropFalling));
    }

    /// <summary>Whether nothing can come into the cell: a hole, the edge, or something that doesn't move.</summary>
    public bool IsConcreteTile(int x, int y)
    {
        if (CurrentPuzzleGrid is null || IsHoleTile(x, y))
            return true;
        var tile = GetCenterTile(x, y) ?? GetTile(TileLayer.Upper, x, y);
        return tile.GetAvailableTile()?.IsMoveable() == false;
    }

    /// <summary>Counts a cell that an explosion has emptied, when a spawner needs that.</summary>
    public void CheckEmptyTileCounting(int x, int y)
    {
        if (HasPBCondition(PBCondiType.AccumulEmptyTiles) && IsEmptyTile(TileLayer.All, x, y, available: false))
            CurrentEmptyTileAccumulCount++;
    }

    private void EndChain(bool isPerformMove)
    {
        RemovePBCondition(PBCondiType.ApplyGravity);
        if (isPerformMove)
            CurrentTurnAccumulNumber++;
        OnLevelWasRearranged(isPerformMove);
    }

    private IEnumerator<Wait> ApplyGravityInternal()
    {
        bool moved;
        fallingElapseTime = 0;
        landedRows = 0;
        do
        {
            moved = TileFallingRecursive();
            fallingElapseTime += gravitySpeed;
        }
        while (moved);
        StartFalls();
        yield return fallingElapseTime;
    }

    private void StartFalls()
    {
        foreach (var entry in CenterLayer ?? [])
        {
            if (entry is not { MoveSequence: { } sequence } || !entry.IsBlockMoveable())
                continue;

            if (sequence.Active)
            {
                sequence.Curve = Curve.QuadIn;
                sequence.Append(() => Land(entry)).Play();
            }
            else
                entry.MoveSequenceKill(complete: false);
        }
    }

    private void Land(Tile tile)
    {
        tile.OnFallLanding();
        if ((landedRows & 1ul << tile.mY) != 0)
            return;
        landedRows |= 1ul << tile.mY;
        PuzzleServices.Instance.PlaySound(BoardSounds.Landing);
    }

    /// <summary>One step: every piece moves by a row at most, from the bottom up, so that a whole column moves together. Then new ones come.</summary>
    private bool TileFallingRecursive()
    {
        if (CurrentLevel is not { } level || CenterLayer is not { } tiles)
            return false;

        bool moved = false;
        for (int y = level.height - 2; y >= 0; y--)
            for (int x = 0; x < level.width; x++)
                if (tiles[x + y * level.width] is { } tile && tile.IsBlockMoveable() && FindFall(x, y) is { } to)
                    moved |= MoveTileToNewPosition(tile, to, y + 1);
        return CurrentPuzzleGrid!.CreateTileFromSpanwers() || moved;
    }

    /// <summary>Returns the column in which the piece of this cell can fall by a row, null when it can't.</summary>
    private int? FindFall(int x, int y)
    {
        if (CanTileFallThere(x, y, x, y + 1))
            return x;
        if (CanTileFallThere(x, y, x - 1, y + 1) && !AnyTileFromColumnCanFillIn(x - 1, y + 1))
            return x - 1;
        if (CanTileFallThere(x, y, x + 1, y + 1) && !AnyTileFromColumnCanFillIn(x + 1, y + 1))
            return x + 1;
        return null;
    }

    private bool MoveTileToNewPosition(Tile tile, int tx, int ty)
    {
        var (x, y) = (tile.mX, tile.mY);
        if (ty <= y || GetTilePos(tx, ty) is not { } position)
            return false;

        tile.MoveDirection = tx < x ? BlockAnchor.Left : tx > x ? BlockAnchor.Right : BlockAnchor.Bottom;
        SetCenterTile(tile, tx, ty, coordinate: true);
        SetCenterTile(tile: null, x, y, coordinate: false);
        if (CurrentlyAwardingSkiped)
        {
            tile.MoveSequenceKill(complete: false);
            tile.SetPosition(position);
        }
        else
            AnimateFall(tile, position, Math.Sign(tx - x) * SlideTilt);
        return true;
    }

    private void AnimateFall(Tile tile, Vector3 position, float tilt)
    {
        if (!tile.HasFlag(TileFlags.DropSpawning))
            tile.PlayAnimation(BlockAnimType.Falling); // else it still waits above the board
        if (fallingElapseTime == 0 || tile.MoveSequence is not { Active: true })
        {
            var direction = tile.MoveDirection;
            tile.MoveSequenceKill(complete: false);
            tile.MoveDirection = direction;
            tile.MoveSequenceCreate();
        }

        var move = Tween.Move(tile.Node, position, gravitySpeed, Curve.Linear);
        if (tilt != 0)
        {
            tile.MoveSequence!.Insert(fallingElapseTime, Tween.Turn(tile.Node, tilt, gravitySpeed, Curve.CubicIn));
            move.OnEnd(() => tile.SetRotation(Quaternion.Identity));
        }

        tile.MoveSequence!.Insert(fallingElapseTime, move);
    }

    /// <summary>Whether a piece can fall from a cell into one of the three below it, past walls and corners.</summary>
    private bool CanTileFallThere(int x, int y, int tx, int ty)
    {
        if (!IsEmptyTile(TileLayer.Center, tx, ty, available: false) || !IsMoveableCoord(TileLayer.Upper, tx, ty))
            return false;

        bool below = IsWallTile(BlockAnchor.Bottom, x, y);
        if (tx == x)
            return !below;

        var (towards, back) = tx > x ? (BlockAnchor.Right, BlockAnchor.Left) : (BlockAnchor.Left, BlockAnchor.Right);
        bool beside = IsWallTile(towards, x, y), above = IsWallTile(BlockAnchor.Top, tx, ty), behind = IsWallTile(back, tx, ty);
        if ((beside && (behind || below)) || (above && (below || behind)))
            return false;
        if ((beside || above) && IsConcreteTile(x, y + 1))
            return false;
        return !((below || behind) && IsConcreteTile(tx, y));
    }

    /// <summary>Whether the cell is filled from straight above, by a piece or a colour spawner.</summary>
    private bool AnyTileFromColumnCanFillIn(int x, int y)
    {
        for (; y >= 0; y--)
        {
            if (!IsMoveableCoord(TileLayer.Upper, x, y) || IsWallTile(BlockAnchor.Top, x, y))
                return false;
            if (GetCenterAvailableTile(x, y) is { } tile)
                return tile.IsMoveable();
            if (CurrentLevel!.IsColorSpawner(x + y * CurrentLevel.width))
                return true;
        }

        return false;
    }
}
