using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>A train that goes as far as rails lie before it. Hits do nothing to it.</summary>
public sealed class ExpressTrainBlock : TrainBlock
{
    public override List<Tile> Explode(bool isHandleMatches) => [];

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        NotifyExplodeLayer();
        return 0;
    }

    protected override void UpdateMoveCount() => NextMoveCount = GetLastRailStepCount();

    protected override void DoMovement()
    {
        UpdateMoveCount();
        base.DoMovement();
    }

    /// <summary>The station needs no rail. When only that is left, the train gets as many moves as it takes the last car to arrive.</summary>
    private int GetLastRailStepCount()
    {
        int here = Movement.GetCoordToWaypoint();
        if (here < 0)
            return 0;

        int laid = 0;
        while (Movement.GetRailTile(TileLayer.Lower, here + laid + 1)?.GetBlockSubType() == BlockSubType.TrainRail)
            laid++;
        return here + laid + 2 < Movement.RailWaypoints.Count ? laid : laid + AllocTailCount + 2;
    }
}
