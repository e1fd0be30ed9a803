using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>One colour that a piece can show: the sprites of the template's child for it, and the row that goes with it.</summary>
public sealed record BlockColorData(BlockData blockData, Sprite?[] sprites, Vector3[] positions);

/// <summary>
/// The colours that a piece's template can show. Its children are called like the resource of the row, with "_main" for the sprites that are shown,
/// and "_blue" and so on for those of each colour.
/// </summary>
public sealed class ColorVariants
{
    private readonly Dictionary<BlockColor, BlockColorData> byColor = [];
    private readonly SpriteRenderer[] mMainSprites = [];

    /// <param name="dataOf">The row that belongs to a colour; a colour without one is left out.</param>
    public ColorVariants(Tile tile, BlockColor last, Func<BlockColor, BlockData?> dataOf)
    {
        for (var color = BlockColor.Blue; color <= last; color++)
        {
            if (tile.Node.FindBelow($"{tile.TileData.resource}_{color.ToString().ToLowerInvariant()}") is not { } child)
                continue;

            child.Active = false;
            if (dataOf(color) is not { } data)
                continue;
            var sprites = child.GetAllBelow<SpriteRenderer>(hiddenToo: true);
            byColor.Add(color, new(data, [.. sprites.Select(s => s.Sprite)], [.. sprites.Select(s => s.Node.LocalPosition)]));
        }

        if (tile.Node.FindBelow($"{tile.TileData.resource}_main") is not { } main)
            return;

        Animator = main.GetBelow<Animator>(hiddenToo: true);
        mMainSprites = [.. main.GetAllBelow<SpriteRenderer>(hiddenToo: true)];
        main.Active = true;
    }

    /// <summary>The animator of the sprites that are shown.</summary>
    public Animator? Animator { get; }

    public BlockColorData? this[BlockColor color] => byColor.GetValueOrDefault(color);

    public void Show(BlockColor color)
    {
        if (this[color] is not { } variant || variant.sprites.Length != mMainSprites.Length)
            return;

        for (int i = 0; i < mMainSprites.Length; i++)
        {
            mMainSprites[i].Sprite = variant.sprites[i];
            mMainSprites[i].Node.LocalPosition = variant.positions[i];
        }
    }
}
