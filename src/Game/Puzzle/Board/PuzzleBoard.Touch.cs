using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>What a finger does: taps, swaps, moves into empty cells. <c>.Moves</c> carries them out.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>A drag is followed in steps of so many units.</summary>
    private const float DragStep = PuzzleElements.CellSize / 10;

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
            HandleDrag(held, pointer);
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
        if (GetTouchDragableTile(SceneWorld.Input.Position) is not { } tile
            || CurrentPuzzleGrid!.FindTileIndex(TileLayer.Center, tile) < 0 || !tile.IsBlockMoveable())
            return;
        selectedTileObject = new(tile);
        tile.PlayAnimation(BlockAnimType.Pressed);
    }

    private void HandleRelease()
    {
        if (LetGo() is not { } held || GetTouchDragableTile(SceneWorld.Input.Position) != held)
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

    /// <summary>
    /// Follows the finger from where the last frame saw it: a quick one may have left the neighbour cell again by now.
    /// Of the cells that it has left, only those in the stroke's direction count, and none that it brushed beside them.
    /// </summary>
    private void HandleDrag(Tile held, in Pointer pointer)
    {
        bool isSideways = Math.Abs(pointer.Dragged.X) > Math.Abs(pointer.Dragged.Y);
        int steps = 1 + (int)(pointer.Moved.Length() / SceneWorld.Screen.Scale / DragStep);
        for (int left = steps - 1; left >= 0 && selectedTileObject.Tile is not null; left--)
        {
            var finger = pointer.Position - pointer.Moved * left / steps;
            if (left > 0 && GetTouchGridTile(finger) is var (x, y) && (isSideways ? y != held.mY : x != held.mX))
                continue;
            if (HandleDragMovement(held, finger))
                PerformDrag(held, finger);
            else if (!isNudgeHandling)
                isNudgeHandling = PerformNudgeDragging(held, finger);
        }
    }

    /// <summary>Whether the finger points at a neighbour cell, and the held piece may go there.</summary>
    private bool HandleDragMovement(Tile held, Vector2 finger)
    {
        if (!isDragHandling || !held.IsAvailable() || GetTouchGridTile(finger) is not var (x, y))
            return false;
        if (held.Distance(x, y) != 1 || IsHoleTile(x, y) || !IsMoveableCoord(TileLayer.Center, x, y))
            return false;

        bool isLocked = x != held.mX
            ? IsLockTransformTile(x, y) || IsLockTransformTile(held.mX, held.mY)
            : IsLockTransformTileClosed(x, y) || IsLockTransformTileClosed(held.mX, held.mY);
        return !isLocked && !IsWallTile(held.GetDirection(x, y), held.mX, held.mY);
    }

    private bool PerformNudgeDragging(Tile held, Vector2 finger)
    {
        if (!isDragHandling || GetTouchGridTile(finger) is not var (x, y) || held.EqualCoord(x, y))
            return false;
        held.PlayAnimation(BlockAnimType.Nudge, held.GetDirection(x, y));
        return true;
    }

    private void PerformDrag(Tile held, Vector2 finger)
    {
        var target = GetTouchDragableTile(finger);
        if (target is null or { LayerType: TileLayer.Lowest or TileLayer.Lower })
        {
            if (GetTouchGridTile(finger) is var (x, y)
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
    private Tile? GetTouchDragableTile(Vector2 finger)
    {
        Tile? found = null;
        FindTouched(Layers.PuzzleBlock, finger);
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
    private (int X, int Y)? GetTouchGridTile(Vector2 finger)
    {
        FindTouched(Layers.PuzzleTile, finger);
        foreach (var area in touched)
            if (area.Node.IsBelow(Node))
                return CurrentLevel?.GetCoordToXY(int.Parse(area.Node.Name, CultureInfo.InvariantCulture));
        return null;
    }

    private void FindTouched(int layer, Vector2 finger)
    {
        touched.Clear();
        foreach (var camera in SceneWorld.Painter.Cameras)
        {
            if (!camera.Sees(layer))
                continue;
            SceneWorld.Touches.FindAll(camera, SceneWorld.Screen.ToUnits(finger), layer, touched);
            return;
        }
    }
}
