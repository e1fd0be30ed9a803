using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Goes as far as rails lie before it. Hits do nothing to it.</summary>
public sealed class ExpressTrainBlock : TrainBlock
{
    public override List<Tile> Explode(bool isHandleMatches) => [];

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        NotifyExplodeLayer();
        return 0;
    }

    /// <summary>The station needs no rail. When only that is left, the train gets as many moves as it takes the last car to arrive.</summary>
    protected override int CountMoves()
    {
        int here = GetCoordToWaypoint();
        if (here < 0) return 0;
        int laid = 0;
        while (here + laid + 1 < RailWaypoints.Count && HasRail(RailWaypoints[here + laid + 1])) laid++;
        return here + laid + 2 < RailWaypoints.Count ? laid : laid + AllocTailCount + 2;
    }

    private bool HasRail(int cell) => At(TileLayer.Lower, cell)?.GetBlockSubType() == BlockSubType.TrainRail;
}
