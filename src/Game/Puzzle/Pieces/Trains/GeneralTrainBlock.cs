using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>A train that goes a cell further with each hit on any of its cars.</summary>
public sealed class GeneralTrainBlock : TrainBlock
{
    protected override void UpdateMoveCount() => NextMoveCount++;

    /// <summary>However hard the hit, the car takes none of it.</summary>
    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        if (!IsArrivedStation)
        {
            PuzzleServices.Instance.PlaySound(BoardSounds.TrainHit);
            if (FirstTrain() is GeneralTrainBlock front && front.IsAvailable())
                front.UpdateMoveCount();
        }

        NotifyExplodeLayer();
        OnDamage(TrainDir);
        return 0;
    }

    /// <summary>Plays the row's effect for the side to which it looks: left, right, up, down.</summary>
    public override void OnDamage(BlockAnchor dirType)
    {
        PlayEffect(TileData.GetDamageFX(
            dirType.HasFlag(BlockAnchor.Right) ? 1 : dirType.HasFlag(BlockAnchor.Top) ? 2 : dirType.HasFlag(BlockAnchor.Bottom) ? 3 : 0));
        PlayAnimation(BlockAnimType.Damage, dirType);
    }
}
