using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>The simplest special: it hits its row or its column.</summary>
internal sealed class LineBomb : SpecialBlock
{
    public const double ReadyTime = 0.1;

    /// <summary>Lets it play both kinds of lines.</summary>
    public static void StandIn(TestBlocks blocks, TestServices services)
    {
        foreach (char letter in "hv") services.Classes[blocks.Rows.Find(row => row.index == blocks[letter]).resource] = typeof(LineBomb);
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        explodeTiles.AddRange(Explode(isHandleMatches));
        yield return ReadyTime;
    }

    public override List<Tile> Explode(bool isHandleMatches)
    {
        List<Tile> hit = [this];
        var level = Board.CurrentLevel!;
        if (GetBlockSubType() == BlockSubType.Horizontal)
            for (int x = 0; x < level.width; x++) hit.AddIfNotContains(Board.GetSpecialExplodeTile(x, mY, TileData.explodeType));
        else
            for (int y = 0; y < level.height; y++) hit.AddIfNotContains(Board.GetSpecialExplodeTile(mX, y, TileData.explodeType));
        return hit;
    }
}
