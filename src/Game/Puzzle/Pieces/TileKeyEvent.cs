/*
 * Passes calls from animation clips to the camera or the board; effect numbers come from the clip
 * or the tile's row, while the tile shows its explosion itself.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>The operations that the clips of a piece's animator can call.</summary>
public sealed class TileKeyEvent : Component
{
    /// <summary>
    /// Null until the first frame; effect calls before then do nothing.
    /// </summary>
    private Tile? mTile;

    protected override void OnFirstFrame() => mTile = Node.GetAbove<Tile>();

    [Operation]
    public void OnCameraShakeEvent(int index) => PuzzleCamera.DOCameraShake(index);

    [Operation]
    public void OnPlayEffectEvent(int fxIndex) => PlayEffect(fxIndex);

    [Operation]
    public void OnAttackEffectEvent() => PlayEffect(mTile?.TileData.attackFX ?? 0);

    [Operation]
    public void OnDamageEffectEvent() => PlayEffect(mTile?.TileData.GetDamageFX(step: 0) ?? 0);

    [Operation]
    public void OnExplosionEffectEvent()
    {
        // Board is null until the tile's first Create, though clips may already play.
        if (mTile is { Board: not null } tile)
            tile.ShowExplosionFx();
    }

    public void PlayEffect(int fxIndex)
    {
        // An index of 0, as from a missing tile, plays nothing.
        if (fxIndex > 0 && mTile is { Board: not null } tile)
            tile.Board.PlayTileEffect(fxIndex, tile.Node.LocalPosition, autoKill: true, soundPlay: true, animEvent: true);
    }
}
