using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// The stage's camera, which replaces that of the windows while a stage is played. It rests in the middle of its parent. Its static methods do
/// nothing when there is no such camera.
/// </summary>
public sealed class PuzzleCamera : Component
{
    private const float BombShakeTime = 0.35f, BombRandomness = 140;

    private sealed class Statics
    {
        public PuzzleCamera? instance;
    }

    /// <summary>The shake that the table describes; only one at a time.</summary>
    private Tween? shake;

    public static PuzzleCamera? Instance => Run.Of<Statics>().instance.Alive();

    protected override void OnCreate() => Run.Of<Statics>().instance = this;

    public static void OnStageStart()
    {
        if (SetActiveCamera(true))
            PuzzleServices.Instance.ShowUiCamera(false);
    }

    public static void OnStageEnd()
    {
        SetActiveCamera(false);
        PuzzleServices.Instance.ShowUiCamera(true);
    }

    /// <summary>Switches the camera on or off; returns false when there is none.</summary>
    public static bool SetActiveCamera(bool active)
    {
        if (Instance is not { } camera)
            return false;
        camera.Node.Active = active;
        return true;
    }

    public static void OnClosedLevel() => KillCameraShake();

    public static void KillCameraShake()
    {
        if (Instance is not { } camera)
            return;

        if (IsShakePlaying())
        {
            camera.shake!.Kill();
            camera.Rest();
        }

        camera.shake = null;
    }

    public static bool IsShakePlaying() => Instance?.shake is { Playing: true };

    /// <param name="index">Row of the shake table.</param>
    public static void DOCameraShake(int index)
    {
        if (Instance is not { Node.Shown: true } camera || IsShakePlaying())
            return;
        if (camera.SceneWorld.Find<PuzzleBoardScroller>()?.GetCurPhaseBoard() is not { CurrentlyAwardingSkiped: false })
            return;
        if (GameTableManager.Instance.FindData<CameraShakeTable>(index, out var row))
            camera.shake = camera.Shake(row.duration, row.strength, row.vibrato, row.randomness, row.fadeOut == 1);
    }

    public static void DOBombExplosionShake(BlockSubType special, float delay)
    {
        if (Instance is not { Node.Shown: true } camera)
            return;

        var (strength, vibrato) = special switch
        {
            BlockSubType.SmallBomb => (14, 65),
            BlockSubType.MiddleBomb => (15, 70),
            BlockSubType.LargeBomb => (16, 75),
            BlockSubType.Missile => (10, 50),
            _ => default,
        };
        if (strength == 0)
            return;

        if (delay > 0)
            camera.SceneWorld.Calls.After(camera, delay, Begin);
        else
            Begin();

        void Begin() => camera.Shake(BombShakeTime, strength, vibrato, BombRandomness, fadeOut: true);
    }

    private Tween Shake(float seconds, float strength, int vibrato, float randomness, bool fadeOut)
    {
        Rest(); // another shake may have moved it
        return Tween.Shake(Node, seconds, strength, vibrato, randomness, fadeOut).OnEnd(Rest);
    }

    private void Rest() => Node.LocalPosition = default;
}
