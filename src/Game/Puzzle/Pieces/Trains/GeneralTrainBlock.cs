using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>Each hit on any of its cars takes the train a cell further.</summary>
public sealed class GeneralTrainBlock : TrainBlock
{
    protected override void UpdateMoveCount() => NextMoveCount++;

    /// <summary>However hard the hit, the car takes none of it.</summary>
    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        if (!IsArrivedStation)
        {
            PuzzleServices.Instance.PlaySound(BoardSounds.TrainHit);
            if (FirstTrain() is GeneralTrainBlock front && front.IsAvailable()) front.UpdateMoveCount();
        }
        NotifyExplodeLayer();
        OnDamage(TrainDir);
        return 0;
    }

    /// <summary>Its row has an effect for each side that it may look to: left, right, up, down.</summary>
    public override void OnDamage(BlockAnchor dirType)
    {
        PlayEffect(TileData.GetDamageFX(
            dirType.HasFlag(BlockAnchor.Right) ? 1 : dirType.HasFlag(BlockAnchor.Top) ? 2 : dirType.HasFlag(BlockAnchor.Bottom) ? 3 : 0));
        PlayAnimation(BlockAnimType.Damage, dirType);
    }
}
