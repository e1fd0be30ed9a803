using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>Flies to the piece whose hit helps the goals most.</summary>
public sealed class MissileBomb : SpecialBlock
{
    private TileUse mGuidedExplodeBlock;
    private Node? mTrailEffect;

    /// <summary>The place where its smoke comes out.</summary>
    public Node? mTrailLinker;

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = base.Explode(isHandleMatches);
        if (FindTargetBlock() is { } target)
        {
            mGuidedExplodeBlock = new(target);
            hit.AddIfNotContains(target);
        }

        hit.AddIfNotContains(this);
        return hit;
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        var hit = TakeAim(isHandleMatches);
        yield return GameplayConstants.TimeBetweenMissileBlockLockOnDelay;
        bool arrived = true;
        if (mGuidedExplodeBlock.Tile is { } target)
        {
            arrived = false;
            bool isFar = Math.Abs(target.mX - mX) > 1 || Math.Abs(target.mY - mY) > 1;
            Node.GetOrAdd<GuidedMovement>().Move(target.Node.Position, isFar, () => arrived = true, GetGuidedBlockDirType(), PlayExplosionTrail);
        }

        foreach (var tile in hit)
        {
            if (tile.IsBlockDestroyed())
                continue;
            explodeTiles.AddIfNotContains(tile);
            tile.ExplodeLocked();
        }

        yield return Wait.Until(() => arrived);
    }

    /// <summary>Locks the missile without an effect: its target shows the lock.</summary>
    public override void ExplodeLocked()
    {
        if (HasFlag(TileFlags.ExplodeLocked))
            return;
        AddFlag(TileFlags.ExplodeLocked);
        SetSorting(GetLayerSortingOrder() + LockedSortingOrder);
    }

    public override void ShowExplosionFx()
    {
        if (HasFlag(TileFlags.ExplodePlayEffect))
            return;

        if (!Board.CurrentlyAwardingSkiped)
            PuzzleCamera.DOBombExplosionShake(GetBlockSubType(), delay: 0);
        Board.PlayTileEffect(TileData.GetExplodeFX(ExplodeStep.Explosion),
            (mGuidedExplodeBlock.Tile ?? this).Node.LocalPosition, autoKill: true, soundPlay: true);
        AddFlag(TileFlags.ExplodePlayEffect);
        DetachExplosionTrail();
        SetVisible(false); // what it hits may wait for other explosions
    }

    /// <summary>Puts a missile that its shield has saved back into its cell.</summary>
    public override bool ExplodeDamage(int hitCount, bool isBooster)
    {
        if (base.ExplodeDamage(hitCount, isBooster))
            return true;

        DetachExplosionTrail();
        Return();
        SetVisible(true);
        return false;
    }

    public override void RemoveEffects()
    {
        DetachExplosionTrail();
        base.RemoveEffects();
    }

    protected override void LeaveService()
    {
        base.LeaveService();
        Return();
    }

    /// <summary>Returns the direction of the launch: down for targets at the left and for those right below, else up.</summary>
    public BlockAnchor GetGuidedBlockDirType() =>
        mGuidedExplodeBlock.Tile is { } target && (target.mX < mX || (target.mX == mX && target.mY > mY)) ? BlockAnchor.Bottom : BlockAnchor.Top;

    private Tile? FindTargetBlock() => new MissionBlockGuide().FoundTargetBlock(Board, 1).FirstOrDefault();

    private void PlayExplosionTrail()
    {
        PuzzleServices.Instance.PlaySound(BoardSounds.Missile);
        if (mTrailLinker is null || PlayEffect(BoardEffects.MissileTrailFx) is not { } trail)
            return;

        mTrailEffect = trail;
        if (trail.Get<AutoKillPooled>() is { } timer)
            timer.Enabled = false;
        trail.SetParent(mTrailLinker);
        trail.ResetPlace();
    }

    /// <summary>Leaves the smoke where the missile ended, until it has cleared.</summary>
    private void DetachExplosionTrail()
    {
        if (mTrailEffect.Alive() is { } trail)
        {
            trail.StopParticles(withChildren: true);
            trail.SetParent(Board.Node);
            if (trail.Get<AutoKillPooled>() is { } timer)
                timer.Restart(timer.time);
        }

        mTrailEffect = null;
    }

    /// <summary>Puts the sprite that flew back into its cell, as it was before.</summary>
    private void Return()
    {
        mGuidedExplodeBlock = default;
        if (Animator.Alive() is not { } animator)
            return;
        animator.Enabled = true;
        animator.Node.ResetPlace();
    }
}
