using System.Numerics;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The player's moves, each from its animation to the point where the turn engine takes over.</summary>
public sealed partial class PuzzleBoard
{
    private const double TapTime = 0.15;
    private const float WobbleTime = 1.5f;

    /// <summary>Lets a tapped piece explode, which is a move.</summary>
    public void HandleSelected(Tile tile)
    {
        if (!tile.IsAvailable())
            return;

        consecutiveCascades = 0;
        PerformMove();
        ExplodeGeneratedTiles([tile], delay: 0);
    }

    /// <summary>Charges a move, unless time is what the stage limits.</summary>
    public void PerformMove()
    {
        CurrentSuggest?.StopSuggestedMatch();
        if (CurrentPuzzleStage is not { } stage)
            return;

        stage.SuggestedMatch();
        if (stage.CurrentStage.limitType == LimitType.Moves)
            stage.SetLimit(stage.CurrentLimit - 1);
    }

    private IEnumerator<Wait> TapRoutine(Tile tile)
    {
        var use = new TileUse(tile);
        tile.SetHighlight(true);
        AddPBCondition(PBCondiType.TileSwapping);
        yield return TapTime;
        RemovePBCondition(PBCondiType.TileSwapping);
        if (use.Tile is null)
            yield break;
        tile.SetHighlight(false);
        HandleSelected(tile);
    }

    private IEnumerator<Wait> ComboRoutine(Tile held, Tile target, Combo combo)
    {
        var use = BeginMove(held, target);
        var grid = CurrentPuzzleGrid!;
        int to = grid.FindTileIndex(TileLayer.Center, target), from = grid.FindTileIndex(TileLayer.Center, held);
        var move = Glide(held, grid.GetTilePos(to)!.Value);
        if (combo.Swapping(this, to, from))
            Glide(target, grid.GetTilePos(from)!.Value);
        PerformMove();
        yield return Wait.For(move);
        RemovePBCondition(PBCondiType.TileSwapping);
        if (use.Tile is not null)
            combo.Resolve(this);
    }

    private IEnumerator<Wait> SwapRoutine(Tile held, Tile target)
    {
        var use = BeginMove(held, target);
        List<int> cells = [target.GetCoord(), held.GetCoord()];
        var move = Glide(held, PositionOf(target));
        Glide(target, PositionOf(held));
        ChangeCells(held, target);
        CurrentSuggest?.OnDetectPossibleSwaps();
        PerformMove();
        yield return Wait.For(move);
        EndMove(use);
        yield return Wait.For(HandleMatches(isHandleMatch: true, isPerformMove: true, cells, SettleAnyway));
    }

    /// <summary>Shows a refused swap: both pieces go to the other's cell and come back.</summary>
    private IEnumerator<Wait> RefuseRoutine(Tile held, Tile target)
    {
        var (use, other) = (BeginMove(held, target), new TileUse(target));
        PuzzleServices.Instance.PlaySound(BoardSounds.RefusedSwap);
        Glide(held, PositionOf(target));
        yield return Wait.For(Glide(target, PositionOf(held)));
        if (other.Tile is not null)
            GlideBack(target, PositionOf(target));
        if (use.Tile is not null)
            yield return Wait.For(GlideBack(held, PositionOf(held)));
        EndMove(use);
        other.Tile?.SetRotation(Quaternion.Identity);
    }

    private void HandleEmptyTileInput(Tile held, int x, int y)
    {
        held.PlayAnimation(BlockAnimType.Unpressed);
        selectedTileObject = default;
        if (held.IsSpecialBlock(false))
            Start(held.IsSelectExplode() ? ExplodeThereRoutine(held, x, y) : ThereAndBackRoutine(held, x, y));
        else if (held.GetBlockType() == BlockType.Normal)
            Start(MoveRoutine(held, x, y));
        else
            Start(WobbleRoutine(held, x, y));
    }

    private IEnumerator<Wait> ExplodeThereRoutine(Tile held, int x, int y)
    {
        var use = BeginMove(held);
        MoveInGrid(held, x, y);
        PerformMove();
        yield return Wait.For(Glide(held, PositionOf(held)));
        EndMove(use);
        yield return Wait.For(ExplodeGeneratedTilesSync([held], delay: 0, isBooster: false, explodeCount: 1, isNearExplodeMatch: false, callback: null));
    }

    private IEnumerator<Wait> ThereAndBackRoutine(Tile held, int x, int y)
    {
        var use = BeginMove(held);
        PuzzleServices.Instance.PlaySound(BoardSounds.RefusedSwap);
        yield return Wait.For(Glide(held, GetTilePos(x, y)!.Value));
        if (use.Tile is not null)
            yield return Wait.For(GlideBack(held, PositionOf(held)));
        EndMove(use);
    }

    private IEnumerator<Wait> WobbleRoutine(Tile held, int x, int y)
    {
        var use = BeginMove(held);
        PuzzleServices.Instance.PlaySound(BoardSounds.RefusedSwap);
        var settings = PuzzleConfiguration.Instance;
        yield return Wait.For(Tween.Move(held.Node, GetTilePos(x, y)!.Value, settings.EaseInBlockDragMovementTime * WobbleTime,
            settings.EaseInBlockDragMovement).PingPong());
        EndMove(use);
    }

    /// <summary>Moves a colour block into an empty cell, if it matches there.</summary>
    private IEnumerator<Wait> MoveRoutine(Tile held, int x, int y)
    {
        var (fromX, fromY) = (held.mX, held.mY);
        MoveInGrid(held, x, y);
        if (!IsDetectMatches())
        {
            MoveInGrid(held, fromX, fromY);
            yield return Wait.For(ThereAndBackRoutine(held, x, y));
            yield break;
        }

        var use = BeginMove(held);
        CurrentSuggest?.OnDetectPossibleSwaps();
        PerformMove();
        yield return Wait.For(Glide(held, PositionOf(held)));
        EndMove(use);
        List<int> cells = [CurrentLevel!.GetCoord(fromX, fromY), CurrentLevel.GetCoord(x, y)];
        yield return Wait.For(HandleMatches(isHandleMatch: true, isPerformMove: true, cells, SettleAnyway));
    }

    /// <summary>A move that was charged always ends with a settled board, whatever became of its match: only then does the stage look at the end.</summary>
    private void SettleAnyway(bool isPerformMove, bool matched)
    {
        if (!matched)
            Start(ApplyGravityAsync(isPerformMove, delay: 0));
    }

    private void MoveInGrid(Tile tile, int x, int y)
    {
        SetCenterTile(tile: null, tile.mX, tile.mY, coordinate: false);
        SetCenterTile(tile, x, y, coordinate: true);
    }

    private void ChangeCells(Tile a, Tile b)
    {
        var (x, y) = (a.mX, a.mY);
        SetCenterTile(a, b.mX, b.mY, coordinate: true);
        SetCenterTile(b, x, y, coordinate: true);
    }

    private TileUse BeginMove(Tile held, Tile? target = null)
    {
        held.SetHighlight(true);
        AddPBCondition(PBCondiType.TileSwapping);
        if (target is not null)
            PerformDragging(target, held);
        return new(held);
    }

    private void EndMove(TileUse use)
    {
        RemovePBCondition(PBCondiType.TileSwapping);
        if (use.Tile is not { } held)
            return;
        held.SetHighlight(false);
        held.SetRotation(Quaternion.Identity);
    }

    private void PerformDragging(Tile a, Tile b)
    {
        Vector3 from = a.Node.LocalPosition, to = b.Node.LocalPosition;
        int effect = MathF.Abs(from.X - to.X) < 1e-3f ? BoardEffects.BlockHDraggingFx : BoardEffects.BlockWDraggingFx;
        PlayTileEffect(effect, (from + to) / 2, autoKill: true, soundPlay: true);
    }

    private Vector3 PositionOf(Tile tile) => GetTilePos(tile.mX, tile.mY)!.Value;

    private static Tween Glide(Tile tile, Vector3 to) =>
        Tween.Move(tile.Node, to, PuzzleConfiguration.Instance.EaseInBlockDragMovementTime, PuzzleConfiguration.Instance.EaseInBlockDragMovement);

    private static Tween GlideBack(Tile tile, Vector3 to) =>
        Tween.Move(tile.Node, to, PuzzleConfiguration.Instance.EaseOutBlockDragMovementTime, PuzzleConfiguration.Instance.EaseOutBlockDragMovement);
}
