using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Drawing order, animations and effects. All of it may be missing: no rule depends on it.</summary>
public abstract partial class Tile
{
    private const int Hidden = -1000, Raised = 20, AboveAll = 103;

    private readonly List<Node> mMatchEffects = [];
    private Node? mExplodeLockedEffect;
    private int mBoosterDamageEffctIndex;

    public Animator? Animator { get; protected set; }

    /// <summary>The first of <see cref="Sprites"/>.</summary>
    public SpriteRenderer? Sprite => Sprites.Length > 0 ? Sprites[0] : null;

    public SpriteRenderer[] Sprites { get; private set; } = [];

    /// <summary>The original drawing order of each sprite.</summary>
    public int[] SortingOrders { get; private set; } = [];

    public TileTextRenderer? ShieldText { get; private set; }

    /// <summary>The number that an explosion lock adds to its drawing order.</summary>
    protected virtual int LockedSortingOrder => 102;

    /// <summary>Gathers its sprites, once for each object.</summary>
    public virtual void SetSprites()
    {
        if (Sprites.Length > 0)
            return;

        Sprites = [.. Node.GetAllBelow<SpriteRenderer>(hiddenToo: true)];
        int row = TileData.alignSortCheck == 1 ? mY : 0;
        SortingOrders = Array.ConvertAll(Sprites, sprite => sprite.SortingOrder + row);
    }

    public virtual int GetLayerSortingOrder() => LayerType.GetLayerSortingOrder();

    public virtual void SetSorting(int addOrder)
    {
        for (int i = 0; i < Sprites.Length; i++)
            Sprites[i].SortingOrder = SortingOrders[i] + addOrder;
        ShieldText?.SetSortingOrder(addOrder);
    }

    /// <summary>Shows a block outside a board.</summary>
    public void ShowAsPicture(in BlockData block, int sortingOrder)
    {
        SetSprites();
        SetSorting(sortingOrder);
        if (this is ObstacleBlock && block.GetTransitionAnimStep(1) is > 0 and var first && Node.GetBelow<Animator>() is { } animator)
        {
            animator.SetTrigger("Reset");
            animator.SetInt("TransitionStep", first);
        }
    }

    public void SetSortingLayer(SortingLayer layer)
    {
        foreach (var sprite in Sprites)
            sprite.SortingLayer = layer;
        ShieldText?.SetSortingLayer(layer);
    }

    /// <summary>Draws it above its neighbours while a finger holds it.</summary>
    public void SetHighlight(bool isHighlight) => SetSorting(GetLayerSortingOrder() + (isHighlight ? Raised : 0));

    /// <summary>Draws it above the cover of the screen while an item is aimed.</summary>
    public void SetBoosterHighlight(bool isHighlight)
    {
        if (HasFlag(TileFlags.Visible))
            SetSorting(GetLayerSortingOrder() + (isHighlight ? AboveAll : 0));
    }

    public void SetVisible(bool visible)
    {
        if (Sprites.Length == 0)
            return;

        if (visible)
            AddFlag(TileFlags.Visible);
        else
            RemoveFlag(TileFlags.Visible);
        SetSorting(visible ? GetLayerSortingOrder() : Hidden);
    }

    /// <summary>Plays an animation; returns false when the piece has no animator.</summary>
    public virtual bool PlayAnimation(BlockAnimType animType, BlockAnchor dirType = BlockAnchor.Left)
    {
        if (Animator.Gone())
            return false;

        switch (animType)
        {
            case BlockAnimType.Spawn: Trigger("Spawn", "Kill"); break;
            case BlockAnimType.Pressed: Trigger("Pressed", "Unpressed"); break;
            case BlockAnimType.Unpressed: Trigger("Unpressed", "Pressed"); break;
            case BlockAnimType.Kill: Trigger("Kill", "Nudge", "Spawn", "Reset"); break;
            case BlockAnimType.DropSpawn: Trigger("DropSpawn"); break;
            case BlockAnimType.DropFalling: Trigger("DropFalling"); break;
            case BlockAnimType.Falling: Trigger("Falling"); break;
            case BlockAnimType.Locked: Trigger("ExplodeLocked"); break;
            case BlockAnimType.ExplosionReady: Trigger("ExplosionReady"); break;
            case BlockAnimType.Explosion: Trigger("Explosion"); break;
            case BlockAnimType.SpecialMatch: Trigger("SpecialMatch"); break;
            case BlockAnimType.Landing: Towards("Landing", dirType); break;
            case BlockAnimType.SuggestedMatch: Towards("SuggestedMatch", dirType); break;
            case BlockAnimType.Reset: Towards("Reset", BlockAnchor.Center); break;
            case BlockAnimType.Nudge: Towards("Nudge", dirType); break;
            case BlockAnimType.Blast: Towards("Blast", dirType); break;
            case BlockAnimType.Damage: Towards("Damage", dirType); break;
            case BlockAnimType.Goal: Towards("Goal", dirType); break;
        }

        return true;
    }

    private void Trigger(string trigger, params ReadOnlySpan<string> forgotten)
    {
        foreach (string other in forgotten)
            Animator!.ResetTrigger(other);
        Animator!.SetTrigger(trigger);
    }

    private void Towards(string trigger, BlockAnchor direction)
    {
        Animator!.SetInt("Direction", (int)direction);
        Animator.SetTrigger(trigger);
    }

    public virtual void PlaySpawn(bool isShowFX, bool isPlayAnim)
    {
        if (isShowFX)
            ShowSpawnFx();
        if (isPlayAnim)
            PlayAnimation(BlockAnimType.Spawn);
    }

    public virtual void PlayExplosion() => PlayAnimation(BlockAnimType.Explosion);

    /// <summary>Plays an effect where the piece is; 0 is none.</summary>
    protected Node? PlayEffect(int effect, bool autoKill = true) =>
        effect > 0 ? Board.PlayTileEffect(effect, Node.LocalPosition, autoKill, soundPlay: true) : null;

    public void ShowSpawnFx()
    {
        if (PlayEffect(TileData.genFX) is not { } effect)
            return;
        foreach (var particles in effect.GetAllBelow<ParticleRenderer>())
            particles.Play(withChildren: false);
    }

    public virtual void ShowDestroyedFx() => PlayEffect(TileData.destroyFX);

    /// <summary>Shows the explosion only once, however many ask for it.</summary>
    public virtual void ShowExplosionFx()
    {
        if (HasFlag(TileFlags.ExplodePlayEffect))
            return;
        PlayEffect(TileData.GetExplodeFX(ExplodeStep.Explosion));
        AddFlag(TileFlags.ExplodePlayEffect);
    }

    /// <summary>Marks it for so many seconds as a part of a special match.</summary>
    public virtual void ShowMatchingFx(float duration) => Mark(duration);

    /// <summary>Marks it for so many seconds as changed by an item.</summary>
    public virtual void ShowBoosterFx(float duration) => Mark(duration);

    private void Mark(float duration)
    {
        if (PuzzleServices.Instance.GetFxInstanceObject(BoardEffects.BlockMatchingLocked) is not { } effect)
            return;
        effect.GetOrAdd<AutoKillPooled>().Restart(duration);
        effect.Position = Board.GetTilePos(mX, mY) ?? Node.Position;
    }

    public virtual void AttachMatchEffect(Node? effectObject) => mMatchEffects.AddIfNotContains(effectObject);

    public void RemoveMatchEffects()
    {
        foreach (var effect in mMatchEffects)
            effect.ReturnOrDestroy();
        mMatchEffects.Clear();
    }

    public virtual void RemoveEffects() => RemoveMatchEffects();

    /// <summary>Shows that an explosion has chosen it, for which it waits from then on.</summary>
    public virtual void ExplodeLocked()
    {
        if (HasFlag(TileFlags.ExplodeLocked))
            return;

        AddFlag(TileFlags.ExplodeLocked);
        mExplodeLockedEffect = Board.PlayTileEffect(BoardEffects.BlockExplosionLocked, position: null, autoKill: false, soundPlay: true);
        if (mExplodeLockedEffect is { } effect)
            effect.Position = Board.GetTilePos(mX, mY) ?? Node.Position;
        SetSorting(GetLayerSortingOrder() + LockedSortingOrder);
    }

    public virtual void ExplodeUnlocked()
    {
        if (HasFlag(TileFlags.ExplodeLocked))
        {
            SetSorting(GetLayerSortingOrder());
            RemoveFlag(TileFlags.ExplodeLocked);
            mExplodeLockedEffect.ReturnOrDestroy();
            mExplodeLockedEffect = null;
        }

        RemoveMatchEffects();
    }

    /// <summary>Sets the item's effect that the next hit shows.</summary>
    public virtual void SetDamageEffect(int index) => mBoosterDamageEffctIndex = index;

    public virtual void DamageEffectShow()
    {
        if (IsDestroyed())
            return;

        if (mBoosterDamageEffctIndex != 0 && PuzzleServices.Instance.CreateSkillEffect(mBoosterDamageEffctIndex) is { } effect)
            effect.Position = Node.Position;
        mBoosterDamageEffctIndex = 0;
    }

    /// <summary>Shows its points. Those of colour blocks are shown for their whole match.</summary>
    public void SendStageScore(bool isScore)
    {
        if (isScore && TileData.type != BlockType.Normal)
            PuzzleServices.Instance.ShowScore(TileData.score, Node.Position, TileData.scoreColor);
    }
}
