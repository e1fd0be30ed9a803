using Brambello.Engine.Time;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>
/// Explodes all blocks of one colour: that of the block it was swapped with, else any. Swapped with another special it turns some of
/// the board's blocks into such specials, which explode.
/// </summary>
public sealed class RainbowBomb : SpecialBlock
{
    private const double LookTime = 0.25, LastTrailTime = 0.175;

    private bool isSpwaping;

    /// <summary>
    /// The block that it was swapped with, 0 for none. The tile's own property of this name is the block that the rainbow itself counts as.
    /// </summary>
    public new int MatchBlockID { get; private set; }

    protected override void EnterService()
    {
        base.EnterService();
        MatchBlockID = 0;
    }

    /// <summary>Sets the piece that it was swapped with, before it explodes.</summary>
    public void SetMatchBlock(Tile? matchBlock)
    {
        MatchBlockID = matchBlock?.MatchBlockID ?? 0;
        PlayEffect(matchBlock?.GetBlockSubType() switch
        {
            BlockSubType.SmallBomb => BoardEffects.RainbowBombComboFx,
            BlockSubType.Vertical or BlockSubType.Horizontal => BoardEffects.RainbowStripedComboFx,
            _ => 0,
        });
    }

    /// <summary>Whether there are blocks that it could turn into specials.</summary>
    public bool IsExistSpawpingBlocks() => ColorBlocks().Any();

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = base.Explode(isHandleMatches);
        var partner = GameTableManager.Instance.GetBlockData(MatchBlockID);
        isSpwaping = !Board.CurrentlyAwarding && partner?.type == BlockType.Special;

        hit.AddRangeNotContains(isSpwaping ? GetColorSpawpingBlocks()
            : Board.CurrentlyAwarding ? GetManyColorBlocks()
            : partner is { color: var color } ? GetColorMatchBlocks(color)
            : GetRandomColorBlocks());

        foreach (var tile in hit)
            if (tile is ColorBlock block)
                block.IsExecuteMatchExplode = true;
        if (hit.Count > 0 && partner is not null && !isSpwaping && !Board.CurrentlyAwarding)
            ExplodeMatchTiles(BlockColor.None, hit);

        hit.AddIfNotContains(this);
        return hit;
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        var hit = TakeAim(isHandleMatches);
        yield return LookTime;
        if (isSpwaping)
            yield return Wait.For(Swapped(hit));
        foreach (var tile in hit)
        {
            if (tile.IsBlockDestroyed())
                continue;

            explodeTiles.AddIfNotContains(tile);
            if (tile.HasFlag(TileFlags.ExplodeLocked))
                continue;

            if (tile.GetBlockType() != BlockType.Obstacle)
            {
                ShowTrailFx(tile);
                tile.ExplodeLocked();
                yield return GameplayConstants.TimeBetweenRainbowMatchDelay;
                ShowMatchFx(tile);
            }
            else
                tile.ExplodeLocked();
        }

        yield return LastTrailTime;
    }

    /// <summary>Turns some of these blocks into specials, which take their places in the list.</summary>
    private IEnumerator<Wait> Swapped(List<Tile> explosionTiles)
    {
        var candidates = explosionTiles.FindAll(tile => tile != this);
        explosionTiles.Clear();
        explosionTiles.Add(this);
        var tables = GameTableManager.Instance;
        for (int left = tables.RainbowSpecialBlocksSwapingCount(candidates.Count); left > 0 && candidates.Count > 0;)
        {
            var old = candidates.GetRandomItem()!;
            candidates.Remove(old);
            if (!old.IsAvailableColorBlock())
                continue;

            left--;
            ShowTrailFx(old);
            yield return GameplayConstants.TimeBetweenRainbowMatchDelay;
            var (x, y) = (old.mX, old.mY);
            Board.DestroyReplacedTile(old);
            if (Board.CreateTileFromIndex(x, y, tables.RainbowSpecialBlocksRandomMatch(MatchBlockID), 0, true, true) is not { } made)
                continue;

            made.ExplodeLocked();
            ShowMatchFx(made);
            explosionTiles.Add(made);
        }
    }

    private IEnumerable<Tile> ColorBlocks() =>
        from tile in Board.CenterLayer ?? [] where tile.GetMatchBlockColor() != BlockColor.None select tile;

    /// <summary>Returns what lies over a block and is hit in its place, or the block itself. Locks don't count.</summary>
    private Tile CoverOrSelf(Tile block) =>
        Board.GetTile(TileLayer.Upper, block.mX, block.mY).GetAvailableTile() is { } cover
            && cover.GetBlockSubType() != BlockSubType.LockTransform ? cover : block;

    /// <summary>Lists the blocks that it may turn into specials.</summary>
    private List<Tile> GetColorSpawpingBlocks() => [.. ColorBlocks().Where(tile => tile.IsMoveable() && Board.IsAvailableColor(tile))];

    private List<Tile> GetColorMatchBlocks(BlockColor color) =>
        [.. ColorBlocks().Where(tile => tile.GetMatchBlockColor() == color).Select(CoverOrSelf)];

    private List<Tile> GetRandomColorBlocks()
    {
        var colors = ColorBlocks().Select(static tile => tile.GetMatchBlockColor()).Distinct().ToList();
        return colors.Count > 0 ? GetColorMatchBlocks(colors.GetRandomItem()) : [];
    }

    /// <summary>Lists the blocks of the most frequent colour; of equals it takes the one whose last block comes first.</summary>
    private List<Tile> GetManyColorBlocks()
    {
        int[] counts = new int[(int)BlockColor.None];
        var best = BlockColor.None;
        int most = 0;
        foreach (var tile in ColorBlocks())
        {
            var color = tile.GetMatchBlockColor();
            if (++counts[(int)color] > most)
                (best, most) = (color, counts[(int)color]);
        }

        return GetColorMatchBlocks(best);
    }

    private void ShowTrailFx(Tile target)
    {
        if (PlayEffect(BoardEffects.RainbowTrailFx, autoKill: false) is { } trail)
            trail.GetOrAdd<RainbowTrailEffect>().Move(target.Node.LocalPosition);
    }

    private void ShowMatchFx(Tile target)
    {
        if (target.IsCenterLayer())
            target.AttachMatchEffect(Board.PlayTileEffect(BoardEffects.RainbowMatchFx, target.Node.LocalPosition, autoKill: false, soundPlay: true));
    }
}
