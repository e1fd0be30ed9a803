using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// A car of a train. The cars stand one behind the other on the cells of their rail. When the board has settled they go on together,
/// as far as the front car may, over all that lies in their way. The last cell is the station: there they leave the board, and the
/// last car counts for the goals.
/// </summary>
public abstract class TrainBlock : ObstacleBlock
{
    private PuzzleBoard.ConditionHold[] held = [];
    private bool isMoving;
    private int seat;

    /// <summary>Those who may ride in it: each car shows another one.</summary>
    public SpriteRenderer[] mPassengers = [];

    /// <summary>Where it looks.</summary>
    public BlockAnchor TrainDir { get; private set; } = BlockAnchor.Right;

    /// <summary>The cars before and behind it.</summary>
    public TrainBlock? HeadBlock { get; private set; }
    public TrainBlock? TailBlock { get; private set; }

    /// <summary>How many cars the front car may pull, and how many have come so far.</summary>
    public int AllocTailCount { get; private set; }
    public int GenerateTailCount { get; private set; }

    /// <summary>The cells of its rail, from the start to the station.</summary>
    public IReadOnlyList<int> RailWaypoints { get; private set; } = [];

    /// <summary>Cells that the front car may go.</summary>
    public int NextMoveCount { get; protected set; }

    public bool IsArrivedStation { get; private set; }

    /// <summary>Keeps the board busy until the whole train stands.</summary>
    public bool IsLockedRearranged => held.Length > 0;

    /// <summary>An engine. When it has arrived, a car leads the train.</summary>
    private bool IsEngine => GetBlockSubType() is BlockSubType.GeneralTrainHead or BlockSubType.ExpressTrainHead;

    public bool IsHeadTrain() => HeadBlock is null;

    public bool IsTailTrain() => TailBlock is null;

    public TrainBlock FirstTrain()
    {
        var car = this;
        while (car.HeadBlock is { } ahead) car = ahead;
        return car;
    }

    public override bool IsAvailable() => !IsArrivedStation && base.IsAvailable();

    public override bool IsFinalTransition() => false;

    public override int GetTransitionRemainStep() => CurrentTransStep;

    /// <summary>How far the front car may go now.</summary>
    protected abstract int CountMoves();

    protected override void EnterService()
    {
        base.EnterService();
        Uncouple();
        IsArrivedStation = false;
        SetDirection(BlockAnchor.Right);
        if (IsEngine && Board.CurrentLevel?.GetTile(TileLayer.Center, mX, mY) is TrainHeadTile head) AllocTails(Math.Max(1, head.tailCount));
        Listen(Board.GetEvent<LevelLoadedEvent>(), OnLevelWasLoad);
        Listen(Board.GetEvent<LevelRearrangePostEvent>(), OnLevelPostRearranged);
    }

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is TrainTileCache { isHeadTrain: true } train) AllocTails(train.tailCount);
    }

    public override void CreateCache() => mTileCache = Filled(new TrainTileCache());

    /// <summary>The next cell of its rail is free to go.</summary>
    public bool IsMoveableNextRail()
    {
        if (IsArrivedStation) return false;
        if (!IsEngine) return IsHeadTrain();
        int next = GetCoordToWaypoint() + 1;
        return next > 0 && next < RailWaypoints.Count && IsPassable(RailWaypoints[next]);
    }

    /// <summary>Where it is on its rail, -1 when it is beside it.</summary>
    protected int GetCoordToWaypoint()
    {
        int coord = GetCoord();
        for (int i = 0; i < RailWaypoints.Count; i++)
            if (RailWaypoints[i] == coord) return i;
        return -1;
    }

    /// <summary>Finds its rail and its neighbours.</summary>
    private void OnLevelWasLoad(Level level)
    {
        RailWaypoints = level.GetRailGroup(GroupID) ?? [];
        int here = GetCoordToWaypoint();
        if (here < 0 || IsArrivedStation) return;
        (HeadBlock, TailBlock) = (CarAt(here + 1), CarAt(here - 1));
        if (IsEngine) GenerateTailCount = Board.CenterLayer!.Count(tile => tile != this && tile.GetAvailableTile() is TrainBlock car && car.GroupID == GroupID);
        Seat(RailWaypoints.Count - here);
        if (HeadBlock is not null) LookAt(HeadBlock.GetCoord());
        else LookAt(here > 0 && here + 1 < RailWaypoints.Count ? RailWaypoints[here + 1] : GetCoord());

        TrainBlock? CarAt(int index) =>
            index >= 0 && index < RailWaypoints.Count && At(TileLayer.Center, RailWaypoints[index]) is TrainBlock car && car.GroupID == GroupID ? car : null;
    }

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (IsAvailable() && IsHeadTrain()) DoMovement();
    }

    /// <summary>Sends the whole train on its way. Nothing happens while it moves, or when it may not.</summary>
    private void DoMovement()
    {
        NextMoveCount = CountMoves();
        if (NextMoveCount < 1 || isMoving) return;
        if (Drive(NextMoveCount) && !IsLockedRearranged) held = [Board.Hold(PBCondiType.Rearranging), Board.Hold(PBCondiType.TileMoving)];
        for (var car = TailBlock; car is not null && NextMoveCount > 0; car = car.TailBlock) car.Drive(NextMoveCount);
        NextMoveCount = 0;
    }

    /// <summary>Sets this car in motion; false when it can't go anywhere.</summary>
    private bool Drive(int moves)
    {
        var way = GetMovementPaths(moves);
        if (way.Count == 0) return false;
        isMoving = true;
        MoveSequenceCreate();
        Animator.Alive()?.SetBool("Moving", true);
        var points = way.ConvertAll(cell => Board.CurrentPuzzleGrid!.GetTilePos(cell)!.Value);
        MoveSequence!.Append(Tween.Path(Node, points, way.Count * GameplayConstants.TimeBetweenTrainMovement, reached =>
        {
            if (reached < way.Count) Enter(way[reached], way.Count - reached);
            else OnMovementCompleted();
        })).Play();
        return true;
    }

    /// <summary>The cells before it, at most so many. An engine stops before what it can't run over, and the train with it.</summary>
    private List<int> GetMovementPaths(int moves)
    {
        var way = new List<int>();
        int here = GetCoordToWaypoint();
        if (here < 0 || !IsAvailable()) return way;
        for (int i = here + 1; i < RailWaypoints.Count && way.Count < moves; i++)
        {
            if (IsEngine && !IsPassable(RailWaypoints[i]))
            {
                NextMoveCount = way.Count;
                break;
            }
            way.Add(RailWaypoints[i]);
        }
        return way;
    }

    /// <summary>Colours and specials give way, if nothing holds them but a part of the railway.</summary>
    private bool IsPassable(int cell)
    {
        if (At(TileLayer.Center, cell) is not { } tile) return true;
        if (tile.GetBlockType() == BlockType.Obstacle || !tile.HasFlag(TileFlags.Destructable)) return false;
        if (tile.IsMoveable()) return true;
        return tile.GetBlockType() is BlockType.Normal or BlockType.Special or BlockType.Rainbow
            && tile.GetExistUpperTile(false, false)?.GetBlockSubType() is BlockSubType.TrainTransfer or BlockSubType.TrainStationE;
    }

    /// <summary>Takes the next cell as its own, while it is still on its way there.</summary>
    /// <param name="moves">How many cells it has left to go, this one included.</param>
    private void Enter(int cell, int moves)
    {
        int before = GetCoord();
        var (x, y) = Board.CurrentLevel!.GetCoordToXY(cell)!.Value;
        RunOver(x, y);
        if (IsHeadTrain()) PuzzleServices.Ours.PlaySound(BoardSounds.TrainMoves);
        LookAt(cell);
        Board.RemoveTile(LayerType, this);
        Board.SetCenterTile(this, x, y, true);
        if (!IsHeadTrain() && IsTailTrain() && RailWaypoints.Count > 1 && before == RailWaypoints[1]) CreateTailTrainBlock()?.Drive(moves);
    }

    private void RunOver(int x, int y)
    {
        if (Board.GetCenterAvailableTile(x, y) is not { } tile || tile is TrainBlock) return;
        tile.ShowDestroyedFx();
        if (tile is not SpecialBlock) Board.ExplodeTileNonRecursive(tile, isScore: true, isShowFx: false);
        Board.DestroyTileNonRecursive(tile, isScore: true, isShowFx: false); // specials, and what a shield has saved
    }

    /// <summary>One more car comes out of the rail's first cell, if the train may have it.</summary>
    private TrainBlock? CreateTailTrainBlock()
    {
        var front = FirstTrain();
        var (x, y) = Board.CurrentLevel!.GetCoordToXY(RailWaypoints[0])!.Value;
        if (front.GenerateTailCount >= front.AllocTailCount || Board.GetCenterTile(x, y) is not null) return null;
        if (Board.CreateTileFromIndex(x, y, BlockID, GroupID, usePool: true, playSpawn: false) is not TrainBlock car) return null;
        front.GenerateTailCount++;
        car.OnLevelWasLoad(Board.CurrentLevel);
        (TailBlock, car.HeadBlock, car.TailBlock) = (car, this, null);
        car.Seat(seat + 1);
        return car;
    }

    private void OnMovementCompleted()
    {
        if (!IsAvailable()) return;
        isMoving = false;
        Animator.Alive()?.SetBool("Moving", false);
        if (GetCoord() == RailWaypoints[^1])
        {
            OnArrivedCompleted();
            return;
        }
        if (IsHeadTrain()) DoMovement();
        if (isMoving) return;
        if (HeadBlock is not null) LookAt(HeadBlock.GetCoord());
        if (IsTailTrain()) ReleaseBoard();
    }

    private void OnArrivedCompleted()
    {
        bool isLast = IsTailTrain();
        IsArrivedStation = true;
        if (isLast) ShowDestroyedFx();
        Board.DestroyTile(this, isLast);
        if (!isLast) return;
        PuzzleServices.Ours.PlaySound(BoardSounds.TrainArrives);
        Board.CurrentPuzzleStage?.StopCheckEndGame();
        ReleaseBoard();
        Board.CurrentPuzzleStage?.CheckEndGame();
    }

    /// <summary>The car before it leaves.</summary>
    private void TakeLead(TrainBlock front)
    {
        (held, front.held) = (front.held, []);
        (AllocTailCount, GenerateTailCount, NextMoveCount) = (front.AllocTailCount, front.GenerateTailCount, front.NextMoveCount);
        HeadBlock = null;
    }

    /// <summary>The train stands. What it ran over leaves room for others, as soon as no other train moves.</summary>
    private void ReleaseBoard()
    {
        FirstTrain().LetGo();
        if (!Board.CenterLayer!.Exists(static tile => tile is TrainBlock { isMoving: true })) Board.StartApplyGravityWaitAsync();
    }

    private void LetGo()
    {
        foreach (var hold in held) hold.Dispose();
        held = [];
    }

    protected override void LeaveService()
    {
        TailBlock?.TakeLead(this);
        if (HeadBlock is { } ahead) ahead.TailBlock = null;
        Uncouple();
        base.LeaveService();
    }

    private void Uncouple()
    {
        LetGo();
        (HeadBlock, TailBlock, RailWaypoints, isMoving) = (null, null, [], false);
        AllocTailCount = GenerateTailCount = NextMoveCount = 0;
    }

    /// <summary>Keeps as many cars ready as the level's trains of this kind will get.</summary>
    private void AllocTails(int count)
    {
        AllocTailCount = count;
        if (count < 2 || GameTableManager.Instance.GetBlockData(RefID) is not { resource: var resource }) return;
        int missing = 0;
        foreach (var tile in Board.CurrentLevel?.GetTileLayer(TileLayer.Center) ?? [])
        {
            if (tile is TrainHeadTile head && head.index == BlockID) missing += head.tailCount - 1;
            else if (tile?.index == RefID) missing--;
        }
        if (missing > 0) Board.GetTilePools()?.AddPool(missing, resource);
    }

    protected Tile? At(TileLayer layer, int cell) =>
        Board.CurrentLevel!.GetCoordToXY(cell) is var (x, y) ? Board.GetTile(layer, x, y).GetAvailableTile() : null;

    private void LookAt(int cell)
    {
        if (Board.CurrentLevel!.GetCoordToXY(cell) is not var (x, y)) return;
        SetDirection((x < mX ? BlockAnchor.Left : x > mX ? BlockAnchor.Right : 0) | (y < mY ? BlockAnchor.Top : y > mY ? BlockAnchor.Bottom : 0));
    }

    /// <summary>Its pictures show it from the side, looking left, from the front and from behind.</summary>
    private void SetDirection(BlockAnchor direction)
    {
        TrainDir = direction;
        Animator.Alive()?.SetInt("MoveDirection", (int)direction);
        ShowPicture(direction switch
        {
            BlockAnchor.Top => "_back",
            BlockAnchor.Bottom or BlockAnchor.Center => "_front",
            _ => "",
        });
        if (Sprite.Alive() is { } sprite) sprite.FlipX = direction.HasFlag(BlockAnchor.Right);
    }

    private void Seat(int number)
    {
        seat = number;
        for (int i = 0; i < mPassengers.Length; i++) mPassengers[i].Node.Active = i == number % mPassengers.Length;
    }
}

public sealed class TrainTileCache : ObstacleTileCache
{
    public bool isHeadTrain;
    public int tailCount = 1;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is TrainBlock car) (isHeadTrain, tailCount) = (car.IsHeadTrain(), car.AllocTailCount);
    }
}
