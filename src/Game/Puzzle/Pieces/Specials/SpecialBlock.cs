using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>
/// A piece that chooses what explodes with it. That takes time: it gets ready, gathers its targets and waits for the rest of the chain
/// before all of them are hit. Each step has its animation and, in the piece's row, its effect.
/// </summary>
public abstract class SpecialBlock : Tile
{
    private ParticleRenderer[]? particles;
    private int[] particleOrders = [];
    private Node? mExplosionDelayEffect;

    /// <summary>Plays while the piece rests.</summary>
    public Node? mIdleEffect;

    protected override int LockedSortingOrder => 103;

    public override bool IsExplodeRoutine() => true;

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = new List<Tile>();
        ExplodeOverlapTiles(hit);
        return hit;
    }

    public abstract override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles);

    public override void ExplodeOverlapTiles(List<Tile> explosionTiles) =>
        explosionTiles.AddIfNotContains(Board.GetOverlapExplodeTile(BlockColor.None, mX, mY));

    public override void UpdateGameState(GameState state) => state.GoalCollectCount(BlockID, BaseID);

    protected override void EnterService()
    {
        base.EnterService();
        mIdleEffect.SetActiveSelf(true);
    }

    protected override void BeforeDestroy(bool isExplosion)
    {
        if (!Board.CurrentlyAwarding)
            PuzzleServices.Instance.CountBlock(BlockID);
        if (isExplosion && !Board.CurrentlyAwardingSkiped)
            PuzzleServices.Instance.SpecialExploded();
        base.BeforeDestroy(isExplosion);
    }

    public override void SetSprites()
    {
        base.SetSprites();
        if (particles is not null)
            return;
        particles = [.. Node.GetAllBelow<ParticleRenderer>(hiddenToo: true)];
        particleOrders = Array.ConvertAll(particles, static one => one.SortingOrder);
    }

    public override void SetSorting(int addOrder)
    {
        base.SetSorting(addOrder);
        particles.SetSortingOrder(particleOrders, addOrder);
    }

    public override void PlaySpawn(bool isShowFX, bool isPlayAnim)
    {
        mIdleEffect.SetActiveSelf(true);
        base.PlaySpawn(isShowFX, isPlayAnim);
    }

    public override void RemoveEffects()
    {
        mIdleEffect.SetActiveSelf(false);
        RemoveDelayEffect();
        base.RemoveEffects();
    }

    /// <summary>Gets ready, and returns what it will hit.</summary>
    protected List<Tile> TakeAim(bool isHandleMatches)
    {
        PlayExplosionReady();
        PlayExplosionDelay();
        var hit = Explode(isHandleMatches);
        ExplodeLocked();
        return hit;
    }

    protected void PlayExplosionReady()
    {
        PlayAnimation(BlockAnimType.ExplosionReady);
        mIdleEffect.SetActiveSelf(false);
        PlayEffect(TileData.GetExplodeFX(ExplodeStep.Ready));
    }

    /// <summary>Plays the effect of the wait, which stays until the explosion unless it ends by itself.</summary>
    protected void PlayExplosionDelay()
    {
        if (mExplosionDelayEffect is not null || PlayEffect(TileData.GetExplodeFX(ExplodeStep.Delay), autoKill: false) is not { } effect)
            return;
        if (effect.Get<AutoKillPooled>() is null)
            mExplosionDelayEffect = effect;
    }

    public override void PlayExplosion()
    {
        PlayAnimation(BlockAnimType.Explosion);
        RemoveDelayEffect();
        ShowExplosionFx();
    }

    public override void ShowExplosionFx()
    {
        if (!Board.CurrentlyAwardingSkiped)
            base.ShowExplosionFx();
    }

    /// <summary>A special that its shield has saved rests again, and its next explosion is seen and heard like this one.</summary>
    public override bool ExplodeDamage(int hitCount, bool isBooster)
    {
        if (base.ExplodeDamage(hitCount, isBooster))
            return true;

        RemoveFlag(TileFlags.ExplodePlayEffect);
        mIdleEffect.SetActiveSelf(true);
        return false;
    }

    private void RemoveDelayEffect()
    {
        mExplosionDelayEffect.ReturnOrDestroy();
        mExplosionDelayEffect = null;
    }
}
