using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>A wall at the right of its cell, or below it. Whatever hits it breaks it; it shows nothing else.</summary>
public sealed class PartitionBlock : Tile
{
    public override bool IsPartition() => true;

    public override List<Tile> Explode(bool isHandleMatches) => [this];

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        yield return Wait.Frame;
    }

    public override void UpdateGameState(GameState state) => state.GoalCollectCount(BlockID, BaseID);

    public override void SetPosition(Vector3 position)
    {
        float half = Board.GetTileSize() / 2;
        base.SetPosition(position + (LayerType == TileLayer.Row ? new(0, -half, 0) : new Vector3(half, 0, 0)));
    }

    public override bool ExplodeDamage(int hitCount, bool isBooster) => true;

    public override bool IsMoveable() => false;

    public override bool IsMatchable() => false;

    public override bool IsExistUpperTile(bool checkLockTransformBlock) => false;

    public override Tile? GetExistUpperTile(bool isHigher, bool checkLockTransformBlock) => null;

    public override int GetLayerSortingOrder() => TileLayer.Center.GetLayerSortingOrder();

    public override void PlaySpawn(bool isShowFX, bool isPlayAnim) { }

    public override void ShowMatchingFx(float duration) { }

    public override void ShowBoosterFx(float duration) { }

    public override void AttachMatchEffect(Node? effectObject) { }

    public override void ExplodeLocked() { }

    public override void ExplodeUnlocked() { }

    public override void SetDamageEffect(int index) { }

    public override void DamageEffectShow() { }
}
