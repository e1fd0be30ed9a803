namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Takes a cell above a climber, where its rope hangs.</summary>
public sealed class ClimbTailBlock : ObstacleBlock
{
    public ClimbHeadBlock? Head { get; set; }

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = base.Explode(isHandleMatches);
        if (Head is { } head && head.IsAvailable())
            head.OnExplodeTailTile(hit);
        return hit;
    }

    /// <summary>Makes none: the climber's record lists its tail.</summary>
    public override void CreateCache() { }

    protected override void LeaveService()
    {
        Head?.TailTiles.Remove(this);
        Head = null;
        base.LeaveService();
    }
}
