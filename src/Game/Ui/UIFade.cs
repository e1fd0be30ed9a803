using Brambello.Game.Core.Scenes;

namespace Brambello.Game.Ui;

public enum FadeState { ALPHA, SCALE }

public enum Fade { None, In, Out, InOut }

/// <summary>Covers the whole screen, and uncovers it.</summary>
public static class UIFade
{
    /// <summary>The callback runs when the screen is covered.</summary>
    public static void FadeOut(FadeState state, Action? fadeOutCallBack, float duration, float startDelay) =>
        GameSceneManager.Instance.RealTimeDelayAction(startDelay + duration, fadeOutCallBack);
}

public sealed class UIWindowFade : UIBaseWindow
{
    public override bool IgnoreBanner => true;

    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;
}
