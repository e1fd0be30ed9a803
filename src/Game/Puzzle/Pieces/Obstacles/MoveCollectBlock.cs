using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Hides in an obstacle of the family that its row names, looks as worn as that one, and is collected when an explosion breaks it.
/// Until then no hit does anything to it.
/// </summary>
public sealed class MoveCollectBlock : ObstacleBlock
{
    private bool mCollectCompleted;

    /// <summary>Whether it is free and waits to be collected.</summary>
    public bool IsCollectCompleted() => mCollectCompleted;

    public override int GetLayerSortingOrder() => TileLayer.Upper.GetLayerSortingOrder();

    public override bool ExplodeDamage(int hitCount, bool isBooster) => mCollectCompleted;

    protected override void EnterService()
    {
        base.EnterService();
        mCollectCompleted = false;
        PlaySpawn(isShowFX: false, isPlayAnim: true);
        Listen(Board.GetEvent<LevelLayerLoadedEvent>(), OnLayerWasLoaded);
    }

    public void SetCollectCompleted()
    {
        if (mCollectCompleted)
            return;
        mCollectCompleted = true;
        PlayAnimation(BlockAnimType.Kill);
    }

    /// <summary>Moves into another obstacle; returns false when that has no room for it.</summary>
    public bool MoveObstacleInside(ObstacleBlock? obstacleBlock)
    {
        if (mCollectCompleted || obstacleBlock is not { mX: var x, mY: var y } || obstacleBlock.BaseID != RefID)
            return false;
        if (Board.GetTile(LayerType, x, y) is not null || Board.GetTilePos(x, y) is not { } position)
            return false;

        Board.SetTile(LayerType, tile: null, mX, mY, coordinate: false);
        Shelter?.OnMoveCollectInside(collectBlock: null);
        Board.SetTile(LayerType, this, x, y, coordinate: true);
        SetPosition(position);
        obstacleBlock.OnMoveCollectInside(this);
        SyncTransitionAnimation(obstacleBlock);
        PlayEffect(BoardEffects.MoveCollectFx);
        return true;
    }

    public override void OnNotifyExplodeLayerTile(TileLayer layer)
    {
        if (Board.GetTile(layer, mX, mY).GetAvailableTile() is ObstacleBlock obstacle && obstacle.BaseID == RefID)
            SyncTransitionAnimation(obstacle);
    }

    private ObstacleBlock? Shelter => Board.GetTile(TileLayer.Upper, mX, mY).GetAvailableTile() as ObstacleBlock;

    /// <summary>Takes the look of the obstacle's step.</summary>
    private void SyncTransitionAnimation(ObstacleBlock obstacleBlock)
    {
        if (mCollectCompleted)
            return;

        if (TileData.transitionAnimStep.GetIndexOf(obstacleBlock.GetCurrentAinmStep()) is >= 0 and var i)
            CurrentTransStep = i + 1;
        SetTransitionAnimation(CurrentTransStep, skipPlay: false);
    }

    private void OnLayerWasLoaded(Level level)
    {
        if (Shelter is not { } obstacle)
            return;
        obstacle.OnMoveCollectInside(this);
        SyncTransitionAnimation(obstacle);
    }
}
