/*
 * Gives a piece the colour of its table row and works out what it hits when it explodes. Explode
 * collects the piece itself, in a match also the neighbours that the base class finds for the
 * colour, and then whatever overlaps its cell. An event mark is held as an id above 0 together
 * with a sprite; exploding settles the mark and removes it. EnterService clears the mark and the
 * explode flag, so neither carries over from earlier use.
 */
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>The ordinary piece. It may carry the mark of a live event, which counts when it explodes.</summary>
public class ColorBlock : Tile
{
    private int collectEventId;

    public SpriteRenderer? eventSprite;

    public BlockColor color { get; protected set; }

    /// <summary>Whether it also hits its neighbours when it explodes outside a match.</summary>
    public bool IsExecuteMatchExplode { get; set; }

    public override bool SetBlockData(int index)
    {
        // TileData is read only after the base has accepted the index; on failure the former
        // colour stays.
        if (!base.SetBlockData(index))
            return false;
        color = TileData.color;
        return true;
    }

    protected override void EnterService()
    {
        base.EnterService();
        IsExecuteMatchExplode = false;
        OnDisableCollectEvent();
    }

    protected override void BeforeDestroy(bool isExplosion)
    {
        // Counts the piece whether or not an explosion destroys it, but not while the board is
        // awarding.
        if (!Board.CurrentlyAwarding)
            PuzzleServices.Instance.CountBlock(BlockID);
        base.BeforeDestroy(isExplosion);
    }

    public override List<Tile> Explode(bool isHandleMatches)
    {
        var hit = new List<Tile>();
        // A piece with another above it hits neither itself nor its neighbours, yet the overlap
        // and the event mark below are still handled.
        if (!IsExistUpperTile(true))
        {
            hit.Add(this);
            if (isHandleMatches || IsExecuteMatchExplode)
                ExplodeMatchTiles(color, hit);
        }

        ExplodeOverlapTiles(hit);
        OnCompletedCollectEvent();
        return hit;
    }

    public override IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles)
    {
        yield break;
    }

    public override void UpdateGameState(GameState state) => state.GoalCollectCount(BlockID, BaseID);

    public override void ExplodeMatchTiles(BlockColor blockColor, List<Tile> explosionTiles)
    {
        // A colourless piece would have nothing to match by, so the base is not asked.
        if (blockColor != BlockColor.None)
            base.ExplodeMatchTiles(blockColor, explosionTiles);
    }

    public override void ExplodeOverlapTiles(List<Tile> explosionTiles)
    {
        if (color != BlockColor.None)
            explosionTiles.AddIfNotContains(Board.GetOverlapExplodeTile(color, mX, mY));
    }

    public override void ExplodeLocked()
    {
        // Tested before the base call, so a piece that is already locked does not start the
        // animation again.
        if (!HasFlag(TileFlags.ExplodeLocked))
            PlayAnimation(BlockAnimType.Locked);
        base.ExplodeLocked();
    }

    public override void ShowMatchingFx(float duration)
    {
        PlayAnimation(BlockAnimType.SpecialMatch);
        // Calls the base directly, because this class's own ExplodeLocked could play the Locked
        // animation over the one just started.
        base.ExplodeLocked();
    }

    public bool IsValidCollectEvent() => collectEventId > 0;

    /// <summary>Marks it for a live event.</summary>
    public void OnEnableCollectEvent(int eventId, string spriteName)
    {
        if (eventSprite.Gone())
            return;

        collectEventId = eventId;
        eventSprite.Node.Active = true;
        eventSprite.SpriteName = Path.GetFileNameWithoutExtension(spriteName);
        // Starts fully transparent, so that the tween can fade the mark in over 0.66 seconds.
        eventSprite.Color = Color.White.WithAlpha(0);
        Tween.Fade(eventSprite, 1, 0.66);
    }

    public void OnDisableCollectEvent()
    {
        collectEventId = 0;
        if (eventSprite.Alive() is { } mark)
            mark.Node.Active = false;
    }

    public void OnCompletedCollectEvent()
    {
        if (collectEventId <= 0)
            return;

        // Once the stage has ended, the mark is removed without being counted.
        if (!Board.IsStageEnd())
        {
            var services = PuzzleServices.Instance;
            // Waffle goes first while it has an open row; otherwise the mark counts for Florist.
            services.CountMarked(services.OpenEventRow(CollectEvent.Waffle) > 0 ? CollectEvent.Waffle : CollectEvent.Florist);
            int effect = GameTableManager.Instance.FindNullableData<EventBlockCollectTable>(collectEventId)?.eventFx ?? BoardEffects.CollectMarkFx;
            if (Board.PlayTileEffect(effect, Vector3.Zero, autoKill: true, soundPlay: true) is { } shown)
                shown.Position = (eventSprite.Alive()?.Node ?? Node).Position;
        }

        // Sets the id back to 0, so another explosion cannot count the same mark twice.
        OnDisableCollectEvent();
    }
}
