using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Shows above a cell what a spawner will drop into it.</summary>
public sealed class TileSpawnerIcon : Component
{
    private const int SortingOrder = 60;

    private Node? mIconObject;

    /// <summary>The parent of the icon.</summary>
    public Node? mIconAnchor;

    public void Initialize(int blockID)
    {
        Clear();
        mIconObject = CreateBlockIconObject(blockID);
    }

    public void Clear()
    {
        mIconObject?.Destroy();
        mIconObject = null;
    }

    /// <summary>Builds the block's own template, and keeps only its sprites.</summary>
    private Node? CreateBlockIconObject(int blockID)
    {
        if (GameTableManager.Instance.GetBlockData(blockID) is not { } block)
            return null;
        if (PuzzleServices.Instance.CreatePiece(block.resource, mIconAnchor.Alive() ?? Node) is not { } picture)
            return null;

        if (picture.Get<Tile>() is { } tile)
        {
            tile.ShowAsPicture(block, SortingOrder);
            tile.Destroy();
        }

        picture.Get<TouchArea>()?.Destroy();
        if (picture.GetBelow<TileTextRenderer>(hiddenToo: true) is { } text)
            text.Node.Active = false;
        return picture;
    }
}
