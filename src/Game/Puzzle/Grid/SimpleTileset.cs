using Brambello.Engine.Drawing;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>
/// The sheet from which a board's ground is laid: 4 x 4 tiles. The first two are the cells; the others are what an empty cell shows
/// of the board beside it, each drawn for one of its four directions.
/// </summary>
public sealed class SimpleTileset(Texture texture) : Tileset(texture, Across, Across, margin: 13)
{
    private const int Across = 4;

    /// <summary>Sides and corners, as bits in the order in which a quarter turn leads from each to the next.</summary>
    private const int L = 1, T = 2, R = 4, B = 8, LB = 1, LT = 2, RT = 4, RB = 8;

    /// <summary>The tiles behind the two cells, in the order of the sheet: the sides and corners at which the board lies.</summary>
    private static readonly (int Sides, int Corners)[] shores =
    [
        (L | T | R | B, 0), (0, LT | RT | LB | RB),
        (0, LB), (0, LT | LB), (0, RT | LB), (0, LT | LB | RB),
        (L, 0), (L, RT), (L, RB), (L, RT | RB),
        (L | B, 0), (L | B, RT), (T | B, 0), (T | R | B, 0),
    ];

    private static readonly GroundTile[] tiles = TurnAll();

    /// <summary>The cells make a chequerboard.</summary>
    public override GroundTile GetSolid(int x, int row) => new((x + row) & 1, Row: 0, Turn: 0);

    /// <summary>Chooses the tile by the sides and corners at which the board lies. T is the row before.</summary>
    public override GroundTile? GetEmpty(Func<int, int, bool> isSolid)
    {
        int sides = Bit(-1, 0, L) | Bit(0, -1, T) | Bit(1, 0, R) | Bit(0, 1, B);
        int corners = Bit(-1, 1, LB) | Bit(-1, -1, LT) | Bit(1, -1, RT) | Bit(1, 1, RB);
        corners &= ~(sides | Turned(sides, 1)); // a side covers the corners at its ends
        return sides + corners == 0 ? null : tiles[sides | corners << 4];

        int Bit(int dx, int dy, int bit) => isSolid(dx, dy) ? bit : 0;
    }

    private static GroundTile[] TurnAll()
    {
        var all = new GroundTile[256];
        for (int turn = 3; turn >= 0; turn--)
            for (int i = 0; i < shores.Length; i++)
                all[Turned(shores[i].Sides, turn) | Turned(shores[i].Corners, turn) << 4] = new((i + 2) % Across, (i + 2) / Across, turn);
        return all;
    }

    private static int Turned(int bits, int quarters) => (bits << quarters | bits >> 4 - quarters) & 15;
}
