/*
 * Drives the scene's CameraShaker by keys and by a panel. OnFrame makes shakes from the public
 * fields or from WorldShakes, while the panel's sliders write to the private fields, from which
 * its buttons make theirs. Draw runs in the overlay pass, and each control returns its new state
 * while it is being drawn, so showing and editing are one step. The helpers share one column,
 * which places their controls below each other in the order of the calls.
 */
using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Game.WorldMap.Cameras;
using static System.FormattableString;

namespace Brambello.Game.Tools.Developer;

/// <summary>Lets a developer try shakes on the scene's camera, by keys and by a panel over the scene.</summary>
public sealed class CameraShaker_Tester : Component
{
    private const float AxisCaption = 25, LongCaption = 75, ShakeHeight = 130;

    /// <summary>
    /// Null until the first frame, and afterwards if the scene has no shaker. The keys then add
    /// nothing and the panel is not drawn.
    /// </summary>
    private CameraShaker? shaker;
    private Vector3 posInf = new(1, 1, 0), rotInf = Vector3.One;
    private float magn = 1, rough = 10, fadeIn, fadeOut = 0.5f;
    private bool modValues, showList;

    /// <summary>The shake that is kept so that it can be changed while it runs.</summary>
    private Shake? shake;

    /// <summary>These make the shake of the left shift key.</summary>
    public float Magnitude = 1, Roughness = 10, FadeOutTime = 0.5f;

    /// <summary>The left control key then shakes as an opening ground does.</summary>
    public bool UstInstance = true;

    protected override void OnEnable() => SceneWorld.Overlay.Pass.Add(Draw);

    protected override void OnDisable() => SceneWorld.Overlay.Pass.Remove(Draw);

    protected override void OnFirstFrame() => shaker = SceneWorld.Find<CameraShaker>();

    protected override void OnFrame()
    {
        // The two keys are tested apart, so pressing both in one frame adds both shakes.
        if (SceneWorld.Input.WentDown(Key.LeftShift))
            shaker?.Add(Shake.Once(Magnitude, Roughness, fadeIn: 0, FadeOutTime));
        if (UstInstance && SceneWorld.Input.WentDown(Key.LeftControl))
            shaker?.Add(WorldShakes.LandOpen());
    }

    private void Draw(Overlay overlay)
    {
        if (shaker is null)
            return;

        overlay.Box(new(10, 10, 250, SceneWorld.Screen.Height - 15), "카메라 셰이크 테스트");
        // The column moves its own y and is a struct, so the helpers take it by reference. With a
        // copy, the next helper would draw over the rows of the one before.
        var column = new OverlayColumn(overlay, x: 29, y: 40, width: 215);
        DrawValues(ref column);
        DrawKeptShake(ref column, shaker);
        DrawSingleShake(ref column, shaker);
        DrawList(overlay, shaker.Shakes);
    }

    private void DrawValues(ref OverlayColumn column)
    {
        column.Text("--카메라의 포지션 영향값--");
        posInf = Axes(ref column, posInf);
        column.Text("--카메라의 회전 영향값--");
        rotInf = Axes(ref column, rotInf);
        column.Text("--기타 속성--");
        magn = column.Slider("크기(Magnitude):", LongCaption, magn, most: 10);
        rough = column.Slider("거칠기(Roughness):", LongCaption, rough, most: 20);
        fadeIn = column.Slider("Fade In:", LongCaption, fadeIn, most: 10);
        fadeOut = column.Slider("Fade Out:", LongCaption, fadeOut, most: 10);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so the order written here is also the order of
    /// the sliders on the screen.
    /// </summary>
    private static Vector3 Axes(ref OverlayColumn column, Vector3 influence) => new(
        column.Slider("X", AxisCaption, influence.X, most: 4),
        column.Slider("Y", AxisCaption, influence.Y, most: 4),
        column.Slider("Z", AxisCaption, influence.Z, most: 4));

    private void DrawKeptShake(ref OverlayColumn column, CameraShaker camera)
    {
        column.Text("--인스턴스 값 저장--");
        column.Text("Shake 인스턴스를 저장하고 런타임 속성을 수정할 수 있습니다.", lines: 2);
        // The local keeps hold of the shake for this whole pass, even if the delete button sets
        // the field to null further down.
        if (shake is not { } kept)
        {
            if (!column.Button("인스턴스 값 생성"))
                return;

            shake = camera.Add(Shake.Sustained(magn, rough, fadeIn));
            // Set for as long as the tester holds the shake; deleting clears it again before the
            // fade-out begins.
            shake.KeepWhenInactive = true;
            return;
        }

        // After a delete the rest of the method still runs on the local for this pass. The next
        // pass finds null and offers the create button.
        if (column.Button("인스턴스 값 삭제"))
        {
            kept.KeepWhenInactive = false;
            kept.FadeOut(fadeOut);
            shake = null;
        }

        if (column.Button("페이드 아웃"))
            kept.FadeOut(fadeOut);
        if (column.Button("페이드 인"))
            kept.FadeIn(fadeIn);
        modValues = column.Toggle("인스턴스 값 수정", modValues);
        // With the toggle off, the sliders leave the kept shake alone. With it on, each pass
        // overwrites its factors and influences, whether or not a slider moved.
        if (!modValues)
            return;

        kept.MagnitudeFactor = magn;
        kept.RoughnessFactor = rough;
        Influence(kept);
    }

    private void DrawSingleShake(ref OverlayColumn column, CameraShaker camera)
    {
        column.Text("한번 흔들기");
        column.Text("자동으로 시작되고 멈추는 Shake 효과를 간단하게 제어 합니다. ", lines: 2);
        // The influences are set on the shake that Add returns, so it is already in the shaker
        // when it gets them.
        if (column.Button("흔들자!"))
            Influence(camera.Add(Shake.Once(magn, rough, fadeIn, fadeOut)));
    }

    private void Influence(Shake changed)
    {
        changed.PositionInfluence = posInf;
        changed.RotationInfluence = rotInf;
    }

    private void DrawList(Overlay overlay, IReadOnlyList<Shake> shakes)
    {
        // The count is fixed before the toggle below is drawn, so the box and its rows agree
        // within a pass, and a click takes effect in the next one. Two listed shakes give a height
        // of 120 + 2 * 130 = 380.
        int right = SceneWorld.Screen.Width, listed = showList ? shakes.Count : 0;
        overlay.Box(new(right - 310, 10, 300, 120 + ShakeHeight * listed), "Shake 인스턴스 리스트");
        var column = new OverlayColumn(overlay, x: right - 285, y: 40, width: 255);
        column.Text("모든 Shake 인스턴스는 활성 상태 동안 저장되고 스택됩니다.", lines: 2);
        showList = column.Toggle("리스트 보기", showList);
        for (int i = 0; i < listed; i++)
        {
            column.Text(Invariant($"#{i + 1}: Magnitude: {shakes[i].Magnitude:F2}, Roughness: {shakes[i].Roughness:F2}"));
            column.Text($"      Position Influence: {Written(shakes[i].PositionInfluence)}");
            column.Text($"      Rotation Influence: {Written(shakes[i].RotationInfluence)}");
            column.Text($"      State: {shakes[i].State}");
            column.Text("- - - - - - - - - - - - - - - - - - - - - - - - - - - - - -");
        }
    }

    private static string Written(Vector3 vector) => Invariant($"({vector.X:F1}, {vector.Y:F1}, {vector.Z:F1})");
}
