using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator.Player;

/// <summary>
/// Judges a move at a glance, in hits on goals. It foresees no cascade.
/// It reads rows and layers only, since asking a piece what its explosion hits changes that piece.
/// </summary>
internal sealed class MoveWorth
{
    private const float Rainbow = 5, Bomb = 2.6f, Line = 2.2f, Missile = 1.6f;

    /// <summary>Low matches bring cascades, so each row further down adds a little.</summary>
    private const float PerRow = 0.02f;

    private const float PerBlastCell = 0.03f, SpecialReached = 1, SpentShare = 0.5f;

    /// <summary>What a special is worth besides when a goal asks for it: once when it is made, and again when it is set off.</summary>
    private const float AskedSpecial = 3;

    private readonly HitWorth hits = new();
    private readonly MatchGrid grid = new();
    private readonly MatchProbe probe;
    private readonly List<int> cells = [];

    /// <summary>The special that a match makes, by the priority of its rule.</summary>
    private readonly Dictionary<int, BlockData> made = [];

    private PuzzleBoard board = null!;

    /// <summary>The two cells whose pieces are thought to have changed places.</summary>
    private (int X, int Y) from, to;

    public MoveWorth()
    {
        probe = new(grid);
        var tables = GameTableManager.Instance;
        foreach (var rule in Enum.GetValues<BlockMatchType>().SelectMany(shape => tables.GetBlockMatchDatas(shape) ?? []))
            if (rule.type != BlockMatchType.Swap && tables.GetMatchBlockData(rule.index, []) is { } special)
                made[rule.priority] = special;
    }

    /// <summary>Takes in the board on which the next moves are judged.</summary>
    public void Look(PuzzleBoard played)
    {
        board = played;
        board.CurrentPuzzleGrid!.Read(grid);
        hits.Look(board);
    }

    public float Of(Swap swap)
    {
        var piece = swap.tileA!;
        from = to = (piece.mX, piece.mY);
        return (piece, swap.tileB) switch
        {
            (SpecialBlock, null) => OfTap(piece, from) - Spent(piece),
            (RainbowBomb, ColorBlock block) => OfColour(block.color) - Spent(piece),
            (ColorBlock block, RainbowBomb rainbow) => OfColour(block.color) - Spent(rainbow),
            (SpecialBlock, { } partner) => OfPair(piece, partner) - Spent(piece) - Spent(partner),
            (_, SpecialBomb bomb) => OfTap(bomb, from) - Spent(bomb) + OfExchange((bomb.mX, bomb.mY)),
            (_, { } partner) => OfExchange((partner.mX, partner.mY)),
            _ => OfExchange((swap.tx, swap.ty)),
        };
    }

    private static float OfSpecial(in BlockData block) => block switch
    {
        { type: BlockType.Rainbow } => Rainbow,
        { sub: BlockSubType.Horizontal or BlockSubType.Vertical } => Line,
        { sub: BlockSubType.Missile } => Missile,
        { type: BlockType.Special } => Bomb,
        _ => 0,
    };

    private float Spent(Tile special) => SpentShare * OfSpecial(special.TileData) - OfAsked(special.TileData);

    private float OfAsked(in BlockData special) => special.type is BlockType.Special or BlockType.Rainbow && hits.IsAsked(special) ? AskedSpecial : 0;

    private float OfExchange((int X, int Y) target)
    {
        to = target;
        grid.Swap(from.X, from.Y, to.X, to.Y);
        float worth = OfMatch(to.X, to.Y) + OfMatch(from.X, from.Y);
        grid.Swap(from.X, from.Y, to.X, to.Y);
        return worth + PerRow * to.Y;
    }

    private float OfMatch(int x, int y)
    {
        if (!probe.HasMatch(x, y, out int priority, cells))
            return 0;

        cells.AddIfNotContains(x + y * grid.Width);
        var color = grid.MatchColor(x, y);
        float worth = made.TryGetValue(priority, out var special) ? OfSpecial(special) + OfAsked(special) : 0;
        foreach (int cell in cells)
            worth += OfMatchedCell(cell % grid.Width, cell / grid.Width, color);
        return worth;
    }

    /// <summary>A cover takes the hit for the block below it, and then for its neighbours too.</summary>
    private float OfMatchedCell(int x, int y, BlockColor color)
    {
        float worth = hits.Of(board.GetOverlapExplodeTile(color, x, y));
        if (CoverAt(x, y) is not null)
            return worth;
        return worth + hits.Of(PieceAt(x, y))
            + OfNeighbour(x + 1, y, color) + OfNeighbour(x - 1, y, color) + OfNeighbour(x, y + 1, color) + OfNeighbour(x, y - 1, color);
    }

    private float OfNeighbour(int x, int y, BlockColor color)
    {
        if ((CoverAt(x, y) ?? PieceAt(x, y)) is not { } tile)
            return 0;
        var accepted = tile is ManualColorTransformBlock egg ? egg.NearMatchColor : tile.TileData.nearExplodeMatch;
        return accepted == BlockColor.Random || accepted == color ? hits.Of(tile) : 0;
    }

    private Tile? CoverAt(int x, int y) => board.GetTile(TileLayer.Upper, x, y).GetAvailableTile() is { } cover && !cover.IsOpenLock() ? cover : null;

    private Tile? PieceAt(int x, int y)
    {
        var (realX, realY) = (x, y) == from ? to : (x, y) == to ? from : (x, y);
        return board.GetCenterAvailableTile(realX, realY);
    }

    private float OfColour(BlockColor color)
    {
        float worth = 0;
        for (int y = 0; y < grid.Height; y++)
            for (int x = 0; x < grid.Width; x++)
                if (grid.MatchColor(x, y) == color)
                    worth += OfMatchedCell(x, y, color) + PerBlastCell;
        return worth;
    }

    /// <summary>A missile finds a goal by itself, and a rainbow without a partner takes any colour.</summary>
    private float OfTap(Tile special, (int X, int Y) cell, Tile? partner = null) => special switch
    {
        MissileBomb => PerBlastCell + (hits.HasOpenGoal ? HitWorth.Goal : 0),
        RainbowBomb => board.CurrentLevel!.availableColors.Select(OfColour).DefaultIfEmpty().Average(),
        _ => OfBlast(special.TileData, cell, special, partner),
    };

    private float OfPair(Tile dragged, Tile target)
    {
        if (dragged is RainbowBomb && target is SpecialBomb)
            return OfManyBombs(target, dragged);
        if (dragged is SpecialBomb && target is RainbowBomb)
            return OfManyBombs(dragged, target);

        var tables = GameTableManager.Instance;
        var cell = (target.mX, target.mY);
        foreach (var rule in tables.GetBlockMatchDatas(BlockMatchType.Swap) ?? [])
            if (tables.GetMatchBlockData(rule.index, [target.BlockID, dragged.BlockID]) is { } joined)
                return OfBlast(joined, cell, dragged, target);
        return OfTap(dragged, cell, target) + (target is SpecialBlock ? OfTap(target, from, dragged) : 0);
    }

    /// <summary>Nobody knows where a rainbow will put its bombs, so each is taken to do what this one would.</summary>
    private float OfManyBombs(Tile bomb, Tile rainbow)
    {
        int count = GameTableManager.Instance.RainbowSpecialBlocksSwapingCount(board.CollectOpenColorBlocks().Count);
        return count * OfBlast(bomb.TileData, (bomb.mX, bomb.mY), bomb, rainbow);
    }

    private float OfBlast(in BlockData blast, (int X, int Y) middle, Tile special, Tile? partner)
    {
        var area = BlastArea.Around(board, middle.X, middle.Y, blast.explodeRange).Where(cell => !board.IsHoleTile(cell.X, cell.Y)).Distinct().ToList();
        float worth = PerBlastCell * area.Count;
        foreach (var tile in BlastArea.Hit(special, area, blast.explodeType))
        {
            if (tile == special || tile == partner)
                continue;

            worth += tile is SpecialBlock ? SpecialReached : hits.Of(tile);
            if (tile is ColorBlock block)
                worth += hits.Of(board.GetOverlapExplodeTile(block.color, tile.mX, tile.mY));
        }

        return worth;
    }
}
