using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Holds a piece of rail: an explosion gets it laid.</summary>
public sealed class RailItemBlock : ObstacleBlock
{
    public override List<Tile> Explode(bool isHandleMatches)
    {
        if (!Board.CurrentlyAwarding) Board.GetEvent<TrainRailItemCollect>()?.Raise(Id);
        return base.Explode(isHandleMatches);
    }
}
