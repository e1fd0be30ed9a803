namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// A piece as it is saved with a running stage. A derived class that has more to keep adds a record class of its own, whose <see cref="Update"/>
/// calls the base first, and overrides <see cref="Tile.CreateCache"/> and <see cref="Tile.CreateFromCache"/>.
/// </summary>
public class TileCache
{
    public int x, y, index, shield, group;

    /// <summary>Takes over the piece's present state.</summary>
    public virtual void Update(Tile tile) =>
        (x, y, index, shield, group) = (tile.mX, tile.mY, tile.BlockID, tile.CurrentShield, tile.GroupID);
}
