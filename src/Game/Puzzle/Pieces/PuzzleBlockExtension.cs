using System.Diagnostics.CodeAnalysis;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Queries on pieces that may be missing, hidden in their pool or about to explode.</summary>
public static class PuzzleBlockExtension
{
    /// <summary>Returns the piece when its object is there and shown.</summary>
    public static Tile? GetTile(this Tile? tile) => tile is { Destroyed: false, Node.Shown: true } ? tile : null;

    /// <summary>Returns the piece when it is in service and not about to explode.</summary>
    public static Tile? GetAvailableTile(this Tile? tile) => tile.GetTile() is { } shown && shown.IsAvailable() ? shown : null;

    public static SpecialBlock? GetAvailableSpecialBlock(this Tile? tile) => tile.GetAvailableTile() as SpecialBlock;

    public static bool IsAvailableColorBlock([NotNullWhen(true)] this Tile? tile) => tile.GetAvailableTile() is ColorBlock;

    public static bool IsSpecialBlock([NotNullWhen(true)] this Tile? tile, bool isAvailable) =>
        (isAvailable ? tile.GetAvailableTile() : tile.GetTile())?.GetBlockType() is BlockType.Special or BlockType.Rainbow;

    public static bool IsAvailableSpecialBlock([NotNullWhen(true)] this Tile? tile) => tile.IsSpecialBlock(true);

    /// <summary>Whether the piece explodes on a tap.</summary>
    public static bool IsBlockSelectExplode([NotNullWhen(true)] this Tile? tile) => tile.IsAvailableSpecialBlock() && tile.IsSelectExplode();

    public static bool IsBlockDestroyed([NotNullWhen(false)] this Tile? tile) => tile.GetTile()?.IsDestroyed() != false;

    public static bool IsBlockMoveable([NotNullWhen(true)] this Tile? tile) => tile.GetAvailableTile()?.IsMoveable() == true;

    public static bool IsBlockSwapMatchable([NotNullWhen(true)] this Tile? tile) =>
        tile.GetAvailableTile() is { } available && available.IsMoveable() && available.IsMatchable();

    public static bool IsOpenLock([NotNullWhen(true)] this Tile? tile) => tile is LockTransformBlock @lock && @lock.IsOpen();

    /// <summary>Returns the colour of a colour block in any state, else None.</summary>
    public static BlockColor GetBlockColor(this Tile? tile) => tile.GetTile() is ColorBlock block ? block.color : BlockColor.None;

    /// <summary>Returns the colour with which the piece takes part in matches, else None.</summary>
    public static BlockColor GetMatchBlockColor(this Tile? tile) =>
        tile.GetAvailableTile() is ColorBlock block && block.IsMatchable() ? block.color : BlockColor.None;

    public static bool IsMatchableBlockColor(this Tile? tile, BlockColor matchColor) =>
        matchColor != BlockColor.None && tile.GetMatchBlockColor() == matchColor;

    public static bool IsEqualBlockColor(this Tile? to, Tile? from) => to.IsMatchableBlockColor(from.GetMatchBlockColor());

    /// <summary>Whether the block covers several cells.</summary>
    public static bool IsMultipleSize(this in BlockData block) => block.size is [int across, int down, ..] && (across > 1 || down > 1);

    public static int GetTransitionAnimStep(this in BlockData block, int step) => Entry(block.transitionAnimStep, step - 1);

    public static int GetTransitionFX(this in BlockData block, int step) => Entry(block.transitionFX, step - 1);

    public static int GetExplodeFX(this in BlockData block, ExplodeStep step) => Entry(block.explodeFX, (int)step);

    public static int GetDamageFX(this in BlockData block, int step) => Entry(block.damageFX, step);

    public static int GetLayerSortingOrder(this TileLayer layer) => (int)layer * 20;

    /// <summary>Returns the direction from the first cell towards the second.</summary>
    public static BlockAnchor GetDirection(int x1, int y1, int x2, int y2)
    {
        var sideways = x2 > x1 ? BlockAnchor.Right : x2 < x1 ? BlockAnchor.Left : 0;
        var upOrDown = y2 < y1 ? BlockAnchor.Top : y2 > y1 ? BlockAnchor.Bottom : 0;
        return sideways | upOrDown;
    }

    public static BlockAnchor GetDirection(this Tile? tile, int x, int y) =>
        tile.GetTile() is { } shown ? GetDirection(shown.mX, shown.mY, x, y) : BlockAnchor.Center;

    /// <summary>Takes all pieces out of service, layer by layer, and leaves no layer.</summary>
    public static void ResetTiles(this List<Tile?>?[] tileLayers)
    {
        for (int i = 0; i < tileLayers.Length; i++)
        {
            for (int cell = 0; cell < tileLayers[i]?.Count; cell++)
                tileLayers[i]![cell].GetTile()?.Reset(); // large pieces leave their other cells
            tileLayers[i] = null;
        }
    }

    private static int Entry(int[]? entries, int index) => entries.IsInOfRange(index) ? entries[index] : 0;
}
