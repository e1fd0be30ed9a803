using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>
/// Takes a piece along its rail, from cell to cell, over all that gives way. It knows of no train: the caller says how far the piece goes.
/// </summary>
public sealed class RailMovement(Tile tile)
{
    /// <summary>The cells of the rail, from the start to the station.</summary>
    public IReadOnlyList<int> RailWaypoints { get; set; } = [];

    public bool IsMoving { get; private set; }

    /// <summary>Whether the piece has reached the station.</summary>
    public bool IsArriveCheck() => RailWaypoints is [.., var station] && tile.GetCoord() == station;

    /// <summary>Returns the place of the piece on its rail, -1 when it isn't there.</summary>
    public int GetCoordToWaypoint()
    {
        int coord = tile.GetCoord();
        for (int i = 0; i < RailWaypoints.Count; i++)
            if (RailWaypoints[i] == coord)
                return i;
        return -1;
    }

    /// <summary>Returns the cell of a place on the rail, null beyond its ends.</summary>
    public int? GetWaypoint(int place) => place >= 0 && place < RailWaypoints.Count ? RailWaypoints[place] : null;

    /// <summary>Returns the available piece in a cell of the rail, given by its place on the rail.</summary>
    public Tile? GetRailTile(TileLayer layer, int place) => GetWaypoint(place) is { } cell ? At(layer, cell) : null;

    /// <summary>Whether the next cell is free.</summary>
    public bool IsMoveableNextRail() => GetMovementPaths(1) is [var next] && IsPassable(next);

    /// <summary>
    /// Counts how many of these moves nothing stops. The end of the rail doesn't count: what follows the piece goes on until it is there too.
    /// </summary>
    public int CountFreeMoves(int moves)
    {
        int blocked = GetMovementPaths(moves).FindIndex(cell => !IsPassable(cell));
        return blocked < 0 ? moves : blocked;
    }

    /// <summary>Sets the piece in motion, without asking what lies there; false when its rail ends here.</summary>
    /// <param name="entered">Called for each cell that it takes, with the direction and the number of cells left to go, this one included.</param>
    public bool Move(int moves, Action<BlockAnchor, int> entered, Action completed)
    {
        var way = GetMovementPaths(moves);
        if (way.Count == 0)
            return false;

        IsMoving = true;
        tile.MoveSequenceCreate();
        PlayMovement(isMoving: true);
        var points = way.ConvertAll(cell => tile.Board.CurrentPuzzleGrid!.GetTilePos(cell)!.Value);
        tile.MoveSequence!.Append(Tween.Path(tile.Node, points, way.Count * GameplayConstants.TimeBetweenTrainMovement, reached =>
        {
            if (reached < way.Count)
                entered(Enter(way[reached]), way.Count - reached);
            else if (tile.IsAvailable())
                Stop(completed);
        })).Play();
        return true;
    }

    /// <summary>Takes the piece off the rail.</summary>
    public void Reset() => (RailWaypoints, IsMoving) = ([], false);

    /// <summary>Lists the cells before it, at most so many.</summary>
    private List<int> GetMovementPaths(int moves) =>
        GetCoordToWaypoint() is >= 0 and var here ? [.. RailWaypoints.Skip(here + 1).Take(moves)] : [];

    /// <summary>Whether a piece can pass the cell. Colours and specials give way, if nothing holds them but a part of the railway.</summary>
    private bool IsPassable(int cell)
    {
        if (At(TileLayer.Center, cell) is not { } other)
            return true;
        if (other.GetBlockType() == BlockType.Obstacle || !other.HasFlag(TileFlags.Destructable))
            return false;
        if (other.IsMoveable())
            return true;
        return other.GetBlockType() is BlockType.Normal or BlockType.Special or BlockType.Rainbow
            && other.GetExistUpperTile(false, false)?.GetBlockSubType() is BlockSubType.TrainTransfer or BlockSubType.TrainStationE;
    }

    /// <summary>Makes the next cell the piece's own, while the piece is still on its way there. Returns the direction.</summary>
    private BlockAnchor Enter(int cell)
    {
        var (x, y) = tile.Board.CurrentLevel!.GetCoordToXY(cell)!.Value;
        var direction = PuzzleBlockExtension.GetDirection(tile.mX, tile.mY, x, y);
        DestroyObstacleTile(x, y);
        tile.Board.RemoveTile(tile.LayerType, tile);
        tile.Board.SetCenterTile(tile, x, y, true);
        return direction;
    }

    private void DestroyObstacleTile(int x, int y)
    {
        var board = tile.Board;
        if (board.GetCenterAvailableTile(x, y) is not { } other || other is TrainBlock)
            return;

        other.ShowDestroyedFx();
        if (other is not SpecialBlock)
            board.ExplodeTileNonRecursive(other, isScore: true, isShowFx: false);
        board.DestroyTileNonRecursive(other, isScore: true, isShowFx: false); // specials, and what a shield has saved
    }

    private void Stop(Action completed)
    {
        IsMoving = false;
        PlayMovement(isMoving: false);
        completed();
    }

    private void PlayMovement(bool isMoving) => tile.Animator.Alive()?.SetBool("Moving", isMoving);

    private Tile? At(TileLayer layer, int cell) =>
        tile.Board.CurrentLevel!.GetCoordToXY(cell) is var (x, y) ? tile.Board.GetTile(layer, x, y).GetAvailableTile() : null;
}
