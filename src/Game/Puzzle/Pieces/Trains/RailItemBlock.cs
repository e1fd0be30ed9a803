using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces.Obstacles;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>Holds a piece of rail: an explosion gets it laid.</summary>
public sealed class RailItemBlock : ObstacleBlock
{
    public override List<Tile> Explode(bool isHandleMatches)
    {
        if (!Board.CurrentlyAwarding)
            Board.GetEvent<TrainRailItemCollect>()?.Raise(Id);
        return base.Explode(isHandleMatches);
    }
}
