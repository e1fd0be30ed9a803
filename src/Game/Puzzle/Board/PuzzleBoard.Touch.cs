using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>What a finger does: taps, swaps, moves into empty cells. <c>.Moves</c> carries them out.</summary>
public sealed partial class PuzzleBoard
{
    private readonly List<TouchArea> touched = [];

    /// <summary>Whether the finger is down, and whether its piece has already leaned towards it.</summary>
    private bool isDragHandling, isNudgeHandling;

    /// <summary>The piece on which the finger came down.</summary>
    private TileUse selectedTileObject;

    /// <summary>Handles touches. The stage calls it every frame, unless it keeps the touches itself.</summary>
    public void HandleInput()
    {
        if (FindPointer() is not { } pointer)
        {
            LetGo(); // the finger may have gone while nobody asked
            return;
        }

        if (!CurrentlyHandleInput)
            return;

        if (pointer.WentDown)
            HandlePress();
        if (pointer.WentUp)
            HandleRelease();
        else if (!pointer.WentDown && selectedTileObject.Tile is { } held)
            HandleDrag(held);
    }

    /// <summary>Returns the first finger, or the mouse with its left button.</summary>
    private Pointer? FindPointer()
    {
        foreach (ref readonly var pointer in SceneWorld.Input.Pointers)
            if (pointer.Id >= Input.Mouse)
                return SceneWorld.Touches.Locked ? null : pointer;
        return null;
    }

    private void HandlePress()
    {
        LetGo();
        isDragHandling = true;
        if (GetTouchDragableTile() is not { } tile || CurrentPuzzleGrid!.FindTileIndex(TileLayer.Center, tile) < 0 || !tile.IsBlockMoveable())
            return;
        selectedTileObject = new(tile);
        tile.PlayAnimation(BlockAnimType.Pressed);
    }

    private void HandleRelease()
    {
        if (LetGo() is not { } held || GetTouchDragableTile() != held)
            return;

        if (held.IsSelectExplode())
            Start(TapRoutine(held));
        PuzzleServices.Instance.Touched();
    }

    /// <summary>Releases the held piece, and returns it.</summary>
    private Tile? LetGo()
    {
        var held = selectedTileObject.Tile;
        isDragHandling = false;
        isNudgeHandling = false;
        selectedTileObject = default;
        held?.PlayAnimation(BlockAnimType.Unpressed);
        return held;
    }

    private void HandleDrag(Tile held)
    {
        if (HandleDragMovement(held))
            PerformDrag(held, GetTouchDragableTile());
        else if (!isNudgeHandling)
            isNudgeHandling = PerformNudgeDragging(held);
    }

    /// <summary>Whether the finger points at a neighbour cell, and the held piece may go there.</summary>
    private bool HandleDragMovement(Tile held)
    {
        if (!isDragHandling || !held.IsAvailable() || GetTouchGridTile() is not var (x, y))
            return false;
        if (held.Distance(x, y) != 1 || IsHoleTile(x, y) || !IsMoveableCoord(TileLayer.Center, x, y))
            return false;

        bool isLocked = x != held.mX
            ? IsLockTransformTile(x, y) || IsLockTransformTile(held.mX, held.mY)
            : IsLockTransformTileClosed(x, y) || IsLockTransformTileClosed(held.mX, held.mY);
        return !isLocked && !IsWallTile(held.GetDirection(x, y), held.mX, held.mY);
    }

    private bool PerformNudgeDragging(Tile held)
    {
        if (!isDragHandling || GetTouchGridTile() is not var (x, y) || held.EqualCoord(x, y))
            return false;
        held.PlayAnimation(BlockAnimType.Nudge, held.GetDirection(x, y));
        return true;
    }

    private void PerformDrag(Tile held, Tile? target)
    {
        if (target is null or { LayerType: TileLayer.Lowest or TileLayer.Lower })
        {
            if (GetTouchGridTile() is var (x, y)
                && IsEmptyTile(TileLayer.Upper, x, y, available: false) && IsEmptyTile(TileLayer.Center, x, y, available: false))
                HandleEmptyTileInput(held, x, y);
            return;
        }

        if (target == held)
            return;

        held.PlayAnimation(BlockAnimType.Unpressed);
        if (!target.IsCenterLayer())
            return;

        selectedTileObject = default;
        if (comboDetector.GetCombo(target, held) is { } combo)
            Start(ComboRoutine(held, target, combo));
        else if (CurrentSuggest?.IsPossibleColorSwaps(target, held) == true)
            Start(SwapRoutine(held, target));
        else
            Start(RefuseRoutine(held, target));
        PuzzleServices.Instance.Dragged();
    }

    /// <summary>Returns the highest piece under the finger that can be dragged: covers never are, though some let the piece below them move.</summary>
    private Tile? GetTouchDragableTile()
    {
        Tile? found = null;
        FindTouched(Layers.PuzzleBlock);
        foreach (var area in touched)
        {
            var tile = area.Node.Tag == "Tile" ? area.Node.Get<Tile>() : null;
            if (!tile.IsBlockMoveable() || tile.Board != this || tile.LayerType == TileLayer.Upper)
                continue;
            if (tile.LayerType >= (found?.LayerType ?? TileLayer.Lower))
                found = tile;
        }

        return found;
    }

    /// <summary>Returns the cell under the finger.</summary>
    private (int X, int Y)? GetTouchGridTile()
    {
        FindTouched(Layers.PuzzleTile);
        foreach (var area in touched)
            if (area.Node.IsBelow(Node))
                return CurrentLevel?.GetCoordToXY(int.Parse(area.Node.Name, CultureInfo.InvariantCulture));
        return null;
    }

    private void FindTouched(int layer)
    {
        touched.Clear();
        foreach (var camera in SceneWorld.Painter.Cameras)
        {
            if (!camera.Sees(layer))
                continue;
            SceneWorld.Touches.FindAll(camera, SceneWorld.Screen.ToUnits(SceneWorld.Input.Position), layer, touched);
            return;
        }
    }
}
