using System.Numerics;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>An obstacle that holds a block. When it leaves the board, for whatever reason, some colour blocks become that one.</summary>
public sealed class WrappedBlock : ObstacleBlock
{
    protected override void BeforeDestroy(bool isExplosion)
    {
        GenerateWrapTiles();
        base.BeforeDestroy(isExplosion);
    }

    /// <summary>Turns some colour blocks into the block that it holds. Returns true when there was one.</summary>
    public bool GenerateWrapTiles()
    {
        var candidates = Board.CollectOpenColorBlocks();
        candidates.RemoveAll(static block => block.HasFlag(TileFlags.ExplodeLocked | TileFlags.Matching));
        candidates.ShuffleRandom();
        bool created = false;
        foreach (var block in candidates.Take(TileData.cloneBlockCount))
        {
            if (Board.ReplaceTile(block.mX, block.mY, TileData.cloneBlockID) is not { } clone)
                continue;
            created = true;
            ShowGenerateFx(clone.Node.LocalPosition);
        }

        return created;
    }

    private void ShowGenerateFx(Vector3 position)
    {
        if (TileData.attackFX > 0)
            Board.PlayTileEffect(TileData.attackFX, position, autoKill: true, soundPlay: true);
    }
}
