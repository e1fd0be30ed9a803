using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Hits: who takes them, what they do, and whom they reach next.</summary>
public abstract partial class Tile
{
    /// <summary>Hits that do nothing but wear it down.</summary>
    public int CurrentShield { get; set; }

    /// <summary>The number that it shows; nothing at 0.</summary>
    protected virtual int ShownShield => CurrentShield;

    public bool IsEmptyShield() => CurrentShield == 0;

    /// <summary>Stands at its last step, so that the next hit destroys it.</summary>
    public virtual bool IsFinalTransition() => true;

    public virtual bool IsMovableTransition(int step) => false;

    /// <summary>Takes so many steps and answers how many hits they took.</summary>
    public virtual int MoveNextTransition(int step) => 0;

    public virtual int GetTransitionRemainStep() => 0;

    /// <summary>Single hits that it can still take without being destroyed.</summary>
    public virtual int GetHitCount() => CurrentShield + GetTransitionRemainStep();

    /// <summary>True when this hit destroys it.</summary>
    public virtual bool ExplodeDamage(int hitCount, bool isBooster) => CalcExplodeDamage(hitCount, isBooster) > 0;

    /// <summary>Lets the shield and then the steps take the hit, and answers what is left of it.</summary>
    public virtual int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = Math.Max(0, hitCount - CurrentShield);
        if (CurrentShield >= 1)
        {
            CurrentShield = Math.Max(0, CurrentShield - Math.Max(1, hitCount));
            ShieldText?.UpdateShield(ShownShield);
        }
        if (rest >= 1) rest -= MoveNextTransition(rest);
        if (GroupID == 0) OnDamage(BlockAnchor.Center);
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

    /// <summary>Another layer of its cell was hit and stands.</summary>
    public virtual void OnNotifyExplodeLayerTile(TileLayer layer) { }

    /// <summary>A match of this colour beside it hits it. May remember the colour: never ask for a preview.</summary>
    public virtual bool IsMatchExplode(BlockColor color) => !IsExistUpperTile(true) && Accepts(TileData.nearExplodeMatch, color);

    /// <summary>An explosion of this colour in its own cell hits it.</summary>
    public bool IsOverlapExplode(BlockColor color) => Accepts(TileData.overlapExplodeMatch, color);

    private static bool Accepts(BlockColor accepted, BlockColor color) =>
        accepted == BlockColor.Random || (accepted != BlockColor.None && accepted == color);

    /// <summary>Adds the neighbours that a match of this colour hits: right, left, below, above.</summary>
    public virtual void ExplodeMatchTiles(BlockColor blockColor, List<Tile> explosionTiles)
    {
        if (!IsCenterLayer()) return;
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX + 1, mY));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX - 1, mY));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX, mY + 1));
        explosionTiles.AddIfNotContains(Board.GetMatchExplodeTile(blockColor, mX, mY - 1));
    }

    /// <summary>Adds the piece that it hits in its own cell.</summary>
    public virtual void ExplodeOverlapTiles(List<Tile> explosionTiles) { }

    /// <summary>A piece above covers it.</summary>
    /// <param name="checkLockTransformBlock">An open lock covers nothing.</param>
    public virtual bool IsExistUpperTile(bool checkLockTransformBlock) => Cover(highest: false, checkLockTransformBlock) is not null;

    /// <summary>The lowest piece that covers it, or the highest.</summary>
    public virtual Tile? GetExistUpperTile(bool isHigher, bool checkLockTransformBlock) => Cover(isHigher, checkLockTransformBlock);

    private Tile? Cover(bool highest, bool passOpenLocks)
    {
        Tile? found = null;
        for (var layer = LayerType + 1; layer <= TileLayer.Upper; layer++)
        {
            if (Board.GetTile(layer, mX, mY).GetAvailableTile() is not { } cover || (passOpenLocks && cover.IsOpenLock())) continue;
            found = cover;
            if (!highest) break;
        }
        return found;
    }
}
