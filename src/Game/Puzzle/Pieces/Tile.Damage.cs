using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Hits: who takes them, what they do, and whom they reach next.</summary>
public abstract partial class Tile
{
    /// <summary>The number of hits that do nothing but wear it down.</summary>
    public int CurrentShield { get; set; }

    /// <summary>The number that it shows; nothing at 0.</summary>
    protected virtual int ShownShield => CurrentShield;

    public bool IsEmptyShield() => CurrentShield == 0;

    /// <summary>Whether it stands at its last step, so that the next hit destroys it.</summary>
    public virtual bool IsFinalTransition() => true;

    public virtual bool IsMovableTransition(int step) => false;

    /// <summary>Takes so many steps, and returns how many hits they used up.</summary>
    public virtual int MoveNextTransition(int step) => 0;

    public virtual int GetTransitionRemainStep() => 0;

    /// <summary>Returns the number of single hits that it can still take without being destroyed.</summary>
    public virtual int GetHitCount() => CurrentShield + GetTransitionRemainStep();

    /// <summary>Takes a hit. Returns true when that destroys it.</summary>
    public virtual bool ExplodeDamage(int hitCount, bool isBooster) => CalcExplodeDamage(hitCount, isBooster) > 0;

    /// <summary>Lets the shield and then the steps take the hit, and returns what is left of it.</summary>
    public virtual int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = Math.Max(0, hitCount - CurrentShield);
        if (CurrentShield >= 1)
        {
            CurrentShield = Math.Max(0, CurrentShield - Math.Max(1, hitCount));
            ShieldText?.UpdateShield(ShownShield);
        }

        if (rest >= 1)
            rest -= MoveNextTransition(rest);
        if (GroupID == 0)
            OnDamage(BlockAnchor.Center);
        return rest;
    }

    public virtual void OnDamage(BlockAnchor dirType)
    {
        PlayEffect(TileData.GetDamageFX(step: 0));
        PlayAnimation(BlockAnimType.Damage, dirType);
    }

    public void AddShield(int count)
    {
        CurrentShield += count;
        ShieldText?.UpdateShield(ShownShield);
    }

    /// <summary>Called when a piece on another layer of its cell was hit and still stands.</summary>
    public virtual void OnNotifyExplodeLayerTile(TileLayer layer) { }

    /// <summary>Whether a match of this colour beside it hits it. This may remember the colour, so never call it for a preview.</summary>
    public virtual bool IsMatchExplode(BlockColor color) => !IsExistUpperTile(true) && Accepts(TileData.nearExplodeMatch, color);

    /// <summary>Whether an explosion of this colour in its own cell hits it.</summary>
    public bool IsOverlapExplode(BlockColor color) => Accepts(TileData.overlapExplodeMatch, color);

    private static bool Accepts(BlockColor accepted, BlockColor color) =>
        accepted == BlockColor.Random || (accepted != BlockColor.None && accepted == color);

    /// <summary>Adds the neighbours that a match of this colour hits: right, left, below, above.</summary>
    public virtual void ExplodeMatchTiles(BlockColor blockColor, List<Tile> explosionTiles)
    {
        if (!IsCenterLayer())
            return;

        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX + 1, mY));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX - 1, mY));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX, mY + 1));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX, mY - 1));
    }

    /// <summary>Adds the piece that it hits in its own cell.</summary>
    public virtual void ExplodeOverlapTiles(List<Tile> explosionTiles) { }

    /// <summary>Whether a piece above covers it.</summary>
    /// <param name="checkLockTransformBlock">Whether to leave out open locks, which cover nothing.</param>
    public virtual bool IsExistUpperTile(bool checkLockTransformBlock) => Cover(highest: false, checkLockTransformBlock) is not null;

    /// <summary>Returns the lowest piece that covers it, or the highest.</summary>
    public virtual Tile? GetExistUpperTile(bool isHigher, bool checkLockTransformBlock) => Cover(isHigher, checkLockTransformBlock);

    private Tile? Cover(bool highest, bool passOpenLocks)
    {
        Tile? found = null;
        for (var layer = LayerType + 1; layer <= TileLayer.Upper; layer++)
        {
            if (Board.GetTile(layer, mX, mY).GetAvailableTile() is not { } cover || (passOpenLocks && cover.IsOpenLock()))
                continue;

            found = cover;
            if (!highest)
                break;
        }

        return found;
    }
}
