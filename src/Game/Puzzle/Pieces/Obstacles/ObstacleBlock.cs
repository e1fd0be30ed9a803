using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// A piece that is worn down step by step. Its shield takes hits first, then each hit leads it one step on; at the last step
/// (<c>transitionStep</c> of its row) the next one destroys it.
/// </summary>
public class ObstacleBlock : Tile
{
    private string? firstPicture;

    /// <summary>The current step, from 1.</summary>
    public int CurrentTransStep { get; protected set; } = 1;

    /// <summary>The shield with which a boss began.</summary>
    public virtual int MaxShield => 1;

    public override bool IsFinalTransition() => CurrentTransStep >= TileData.transitionStep;

    public override bool IsMovableTransition(int step) => step + CurrentTransStep < TileData.transitionStep;

    public override int GetTransitionRemainStep() => Math.Max(0, TileData.transitionStep - CurrentTransStep);

    public override int MoveNextTransition(int step)
    {
        if (IsFinalTransition())
            return 0;

        int old = CurrentTransStep;
        CurrentTransStep = Math.Min(old + Math.Max(1, step), TileData.transitionStep);
        SetTransitionAnimation(CurrentTransStep, skipPlay: false);
        return CurrentTransStep - old;
    }

    protected override bool CanJoinGroup => true;

    public override List<Tile> Explode(bool isHandleMatches) => [this];

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        yield return Wait.Frame;
    }

    public override void UpdateGameState(GameState state) => state.GoalCollectCount(BlockID, BaseID);

    protected override void EnterService()
    {
        base.EnterService();
        CurrentTransStep = 1;
        if (TileData.transitionAnimStep is not null)
            SetTransitionAnimation(1, skipPlay: true);
    }

    protected override void BeforeDestroy(bool isExplosion)
    {
        if (isExplosion)
            FoundCollectBlock();
        if (GroupID != 0)
        {
            Board.RemoveGroupTileList(this);
            ResetGroupID();
        }

        if (!Board.CurrentlyAwarding)
            PuzzleServices.Instance.CountBlock(BlockID);
        base.BeforeDestroy(isExplosion);
    }

    protected override void LeaveService()
    {
        CurrentTransStep = 1;
        if (TileData.GetTransitionAnimStep(1) is > 0 and var first && Animator.Alive() is { } animator)
        {
            animator.SetInt("TransitionStep", first);
            animator.Node.LocalPosition = Vector3.Zero;
            animator.Node.LocalRotation = Quaternion.Identity;
        }

        base.LeaveService();
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = base.CalcExplodeDamage(hitCount, isBooster);
        if (rest < 1)
            NotifyExplodeLayer();
        if (hitCount > 1)
            PuzzleServices.Instance.ShowHits(rest < 1 ? hitCount : hitCount + 1 - rest, Node.Position);
        return rest;
    }

    public override void CreateCache() => mTileCache = Filled(new ObstacleTileCache());

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is not ObstacleTileCache obstacle)
            return;
        CurrentTransStep = obstacle.transStep;
        SetTransitionAnimation(CurrentTransStep, skipPlay: true);
    }

    /// <summary>Returns the effect with which a step begins, 0 for none.</summary>
    public virtual int GetTransitionFX(int step) => TileData.GetTransitionFX(step);

    public int GetCurrentAinmStep() => TileData.GetTransitionAnimStep(CurrentTransStep);

    /// <param name="skipPlay">Whether to show the step at once, without its effect.</param>
    public void SetTransitionAnimation(int step, bool skipPlay)
    {
        int shown = TileData.GetTransitionAnimStep(step);
        if (shown <= 0)
            return;

        ShowPicture(shown == 1 ? "" : $"_{shown}");
        var animator = Animator.Alive();
        animator?.SetInt("TransitionStep", shown);
        if (skipPlay)
            animator?.JumpTo(string.Create(CultureInfo.InvariantCulture, $"step{shown}"), 1);
        else
            PlayEffect(GetTransitionFX(step));
    }

    /// <summary>Shows another sprite of the same piece, such as "block_crate_2" for "block_crate". When there is none, nothing changes.</summary>
    protected void ShowPicture(string suffix)
    {
        if (Sprite.Alive() is not { } sprite)
            return;

        firstPicture ??= sprite.SpriteName;
        if (SceneWorld.Assets.Sprite(firstPicture + suffix) is { } picture)
            sprite.Sprite = picture;
    }

    /// <summary>Tells the other pieces of its cell that it was hit and stands.</summary>
    public void NotifyExplodeLayer()
    {
        if (Board.CurrentPuzzleGrid?.GetAllLayerTiles(mX, mY) is not { } tiles)
            return;

        foreach (var tile in tiles)
            if (tile != this)
                tile.OnNotifyExplodeLayerTile(LayerType);
    }

    /// <summary>Frees the piece that it may have sheltered on the upper layer.</summary>
    public void FoundCollectBlock()
    {
        if (LayerType == TileLayer.Upper && Board.GetCenterAvailableTile(mX, mY) is MoveCollectBlock sheltered)
            sheltered.SetCollectCompleted();
    }

    /// <summary>Called with a piece that has moved in, or with null when it has moved out.</summary>
    public void OnMoveCollectInside(MoveCollectBlock? collectBlock) => Animator.Alive()?.SetBool("CollectInside", collectBlock is not null);
}

public class ObstacleTileCache : TileCache
{
    public int transStep = 1, maxShield = 1;

    /// <summary>A piece of a cell group that still has to be worn down.</summary>
    public bool isGroupMember;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        isGroupMember = tile.HasFlag(TileFlags.GroupMember);
        if (tile is ObstacleBlock block)
            (transStep, maxShield) = (block.CurrentTransStep, block.MaxShield);
    }
}
