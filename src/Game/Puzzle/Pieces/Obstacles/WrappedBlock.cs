using System.Numerics;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Turns some colour blocks into the block that it holds when it goes, whatever the reason.</summary>
public sealed class WrappedBlock : ObstacleBlock
{
    protected override void BeforeDestroy(bool isExplosion)
    {
        GenerateWrapTiles();
        base.BeforeDestroy(isExplosion);
    }

    /// <summary>True when a block came.</summary>
    public bool GenerateWrapTiles()
    {
        var candidates = Board.CollectOpenColorBlocks();
        candidates.RemoveAll(static block => block.HasFlag(TileFlags.ExplodeLocked | TileFlags.Matching));
        candidates.ShuffleRandom();
        bool created = false;
        foreach (var block in candidates.Take(TileData.cloneBlockCount))
        {
            if (Board.ReplaceTile(block.mX, block.mY, TileData.cloneBlockID) is not { } clone) continue;
            created = true;
            ShowGenerateFx(clone.Node.LocalPosition);
        }
        return created;
    }

    private void ShowGenerateFx(Vector3 position)
    {
        if (TileData.attackFX > 0) Board.PlayTileEffect(TileData.attackFX, position, autoKill: true, soundPlay: true);
    }
}
