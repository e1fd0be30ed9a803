using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>A glow that sweeps to and fro across a background. Glows on objects of one name move as one.</summary>
public sealed class UIThemeWindowGlow : Component
{
    public sealed class GlowInfo
    {
        public Vector3 curPos;
        public float dir = 1;
        public long updateFrame = -1;
    }

    private sealed class Statics
    {
        public readonly Dictionary<string, GlowInfo> mDicCurInfo = [];
    }

    public Node? mWindowGlow;
    public Widget? mWindowGlowBG;

    /// <summary>Units a second that it sweeps by itself.</summary>
    public float Speed;

    public Node? WindowGlow => mWindowGlow;
    public Widget? WindowGlowBG => mWindowGlowBG;
    public Vector3 GlowStartPos { get; private set; }
    public Vector3 GlowEndPos => GlowStartPos + Vector3.UnitX * GlowMoveLimit;
    public float GlowMoveLimit { get; private set; }

    public GlowInfo CurInfo
    {
        get => Run.Of<Statics>().mDicCurInfo.GetValueOrDefault(Node.Name) ?? (CurInfo = new());
        set => Run.Of<Statics>().mDicCurInfo[Node.Name] = value;
    }

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnCreate()
    {
        if (mWindowGlow is null || mWindowGlowBG is null)
            return;

        var bounds = Layout.BoundsOf(mWindowGlow, mWindowGlow, hiddenToo: true);
        GlowMoveLimit = mWindowGlowBG.Width - bounds.Size.X;
        GlowStartPos = new(-GlowMoveLimit / 2 - (bounds.Min.X + bounds.Max.X) / 2, 0, 0);
        CurInfo = new() { curPos = (GlowStartPos + GlowEndPos) / 2 };
    }

    protected override void OnFrame() => UpdateGlow(Speed * SceneWorld.Clock.RealDelta);

    /// <summary>A glow that is as wide as its background stays in the middle.</summary>
    [Operation]
    public void UpdateGlow(float move)
    {
        var shared = CurInfo;
        if (shared.updateFrame != SceneWorld.Clock.FrameNumber && GlowMoveLimit > 0 && move != 0)
        {
            shared.updateFrame = SceneWorld.Clock.FrameNumber;
            Advance(shared, move);
        }

        mWindowGlow?.LocalPosition = shared.curPos;
    }

    /// <summary>The way there and back is one round, on which the glow only goes forwards.</summary>
    private void Advance(GlowInfo glow, float move)
    {
        float round = 2 * GlowMoveLimit, fromStart = glow.curPos.X - GlowStartPos.X;
        float travelled = ((glow.dir > 0 ? fromStart : round - fromStart) + move) % round;
        glow.dir = travelled <= GlowMoveLimit ? 1 : -1;
        glow.curPos = GlowStartPos + Vector3.UnitX * Math.Min(travelled, round - travelled);
    }
}
