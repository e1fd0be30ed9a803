using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>
/// A car of a train. The cars stand one behind the other on the cells of their rail. When the board has settled they go on together,
/// as far as the front car may; how each of them drives is its <see cref="RailMovement"/>. At the station they leave the board, and the
/// last car counts for the goals.
/// </summary>
public abstract partial class TrainBlock : ObstacleBlock
{
    private PuzzleBoard.ConditionHold[] held = [];
    private int seat;

    /// <summary>The sprites of the passengers: each car shows another one.</summary>
    public SpriteRenderer[] mPassengers = [];

    protected TrainBlock() => Movement = new(this);

    /// <summary>The direction in which it looks.</summary>
    public BlockAnchor TrainDir { get; private set; } = BlockAnchor.Right;

    /// <summary>The number of cells that the front car may go.</summary>
    public int NextMoveCount { get; protected set; }

    public bool IsArrivedStation { get; private set; }

    /// <summary>Whether the train keeps the board busy, as it does until all of it stands.</summary>
    public bool IsLockedRearranged => held.Length > 0;

    protected RailMovement Movement { get; }

    /// <summary>Whether it is an engine. When that has arrived, a car leads the train.</summary>
    private bool IsEngine => GetBlockSubType() is BlockSubType.GeneralTrainHead or BlockSubType.ExpressTrainHead;

    public override bool IsAvailable() => !IsArrivedStation && base.IsAvailable();

    public override bool IsFinalTransition() => false;

    public override int GetTransitionRemainStep() => CurrentTransStep;

    /// <summary>Lets the front car work out how far it may go.</summary>
    protected abstract void UpdateMoveCount();

    protected override void EnterService()
    {
        base.EnterService();
        Uncouple();
        IsArrivedStation = false;
        SetDirection(BlockAnchor.Right);
        if (IsEngine && Board.CurrentLevel?.GetTile(TileLayer.Center, mX, mY) is TrainHeadTile head)
            AllocTails(Math.Max(1, head.tailCount));
        Listen(Board.GetEvent<LevelLoadedEvent>(), OnLevelWasLoad);
        Listen(Board.GetEvent<LevelRearrangePostEvent>(), OnLevelPostRearranged);
    }

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is TrainTileCache { isHeadTrain: true } train)
            AllocTails(train.tailCount);
    }

    public override void CreateCache() => mTileCache = Filled(new TrainTileCache());

    /// <summary>Whether nothing holds up the train that it leads.</summary>
    public bool IsMoveableNextRail() => !IsArrivedStation && (IsEngine ? Movement.IsMoveableNextRail() : IsHeadTrain());

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (IsAvailable() && IsHeadTrain())
            DoMovement();
    }

    /// <summary>Sends the whole train on its way. Nothing happens while it moves, or when it may not.</summary>
    protected virtual void DoMovement()
    {
        if (NextMoveCount < 1 || Movement.IsMoving)
            return;

        int moves = IsEngine ? Movement.CountFreeMoves(NextMoveCount) : NextMoveCount;
        if (UpdateMovement(moves))
            LockedRearranged();
        TailBlock?.UpdateMovementRecursive(moves);
        NextMoveCount = 0;
    }

    /// <summary>Sends this car and all behind it the same way.</summary>
    private void UpdateMovementRecursive(int moveCount)
    {
        UpdateMovement(moveCount);
        TailBlock?.UpdateMovementRecursive(moveCount);
    }

    /// <summary>Sets this car in motion; false when it can't go anywhere.</summary>
    private bool UpdateMovement(int moves) => IsAvailable() && Movement.Move(moves, OnCellEntered, OnMovementCompleted);

    /// <summary>Called when the car takes a cell. The last one makes room for one more behind it when it leaves the rail's second cell.</summary>
    private void OnCellEntered(BlockAnchor direction, int moves)
    {
        SetDirection(direction);
        if (IsHeadTrain())
            PuzzleServices.Instance.PlaySound(BoardSounds.TrainMoves);
        else if (IsTailTrain() && Movement.GetCoordToWaypoint() == 2)
            CreateTailTrainBlock()?.UpdateMovement(moves);
    }

    private void OnMovementCompleted()
    {
        if (Movement.IsArriveCheck())
        {
            OnArrivedCompleted();
            return;
        }

        if (IsHeadTrain())
            DoMovement();
        if (Movement.IsMoving)
            return;

        if (HeadBlock is not null)
            LookAt(HeadBlock.GetCoord());
        if (IsTailTrain())
            ApplyGravityAsync();
    }

    private void OnArrivedCompleted()
    {
        bool isLast = IsTailTrain();
        IsArrivedStation = true;
        if (isLast)
            ShowDestroyedFx();
        Board.DestroyTile(this, isLast);
        if (!isLast)
            return;

        PuzzleServices.Instance.PlaySound(BoardSounds.TrainArrives);
        Board.CurrentPuzzleStage?.StopCheckEndGame();
        ApplyGravityAsync();
        Board.CurrentPuzzleStage?.CheckEndGame();
    }

    /// <summary>Called when the train stands. Other pieces fall into the cells that it has cleared, as soon as no other train moves.</summary>
    private void ApplyGravityAsync()
    {
        FirstTrain().UnlockRearranged();
        if (!Board.CenterLayer!.Exists(static tile => tile is TrainBlock { Movement.IsMoving: true }))
            Board.StartApplyGravityWaitAsync();
    }

    private void LockedRearranged()
    {
        if (!IsLockedRearranged)
            held = [Board.Hold(PBCondiType.Rearranging), Board.Hold(PBCondiType.TileMoving)];
    }

    private void UnlockRearranged()
    {
        foreach (var hold in held)
            hold.Dispose();
        held = [];
    }

    protected override void LeaveService()
    {
        TailBlock?.OnChangeHeadTrainBlock(this);
        if (HeadBlock is { } ahead)
            ahead.TailBlock = null;
        Uncouple();
        base.LeaveService();
    }

    private void LookAt(int cell)
    {
        if (Board.CurrentLevel!.GetCoordToXY(cell) is var (x, y))
            SetDirection(PuzzleBlockExtension.GetDirection(mX, mY, x, y));
    }

    /// <summary>Turns the car. Its sprites show it from the side, looking left, from the front and from behind.</summary>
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
        if (Sprite.Alive() is { } sprite)
            sprite.FlipX = direction.HasFlag(BlockAnchor.Right);
    }

    private void Seat(int number)
    {
        seat = number;
        for (int i = 0; i < mPassengers.Length; i++)
            mPassengers[i].Node.Active = i == number % mPassengers.Length;
    }
}

public sealed class TrainTileCache : ObstacleTileCache
{
    public bool isHeadTrain;
    public int tailCount = 1;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is TrainBlock car)
            (isHeadTrain, tailCount) = (car.IsHeadTrain(), car.AllocTailCount);
    }
}
