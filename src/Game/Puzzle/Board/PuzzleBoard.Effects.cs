using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Effects in the places where something happens, and the darkness behind explosions.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Plays an effect of the effect table; returns null when nothing is shown.</summary>
    /// <param name="autoKill">Whether it ends by itself after its lifetime.</param>
    /// <param name="animEvent">Whether an animation asks for it. Effects whose row says so play only then, and all others only without.</param>
    public Node? PlayTileEffect(int fxIndex, Vector3? position, bool autoKill, bool soundPlay, bool animEvent = false)
    {
        if (CurrentlyAwardingSkiped || !GameTableManager.Instance.FindData(fxIndex, out EffectTable row) || (row.animEvent == 1) != animEvent)
            return null;
        if (PuzzleServices.Instance.GetFxInstanceObject(fxIndex, parent: null, position) is not { } effect)
            return null;

        if (soundPlay && row.fxSound > 0)
            PuzzleServices.Instance.PlaySound(row.fxSound);
        if (autoKill && row.lifeTime > 0)
            effect.GetOrAdd<AutoKillPooled>().Restart(row.lifeTime);
        return effect;
    }

    /// <summary>Darkens the board, or lights it up again.</summary>
    public void DrawDarkScreen(bool draw) => CurrentBackground?.Shade.SetExploding(draw);
}
