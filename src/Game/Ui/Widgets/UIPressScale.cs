using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Lets a button give way under a finger and spring back. One with an animator of its own moves as that says.</summary>
public sealed class UIPressScale : Component, ITouched
{
    private const float Pressed = 0.93f, PressTime = 0.08f, ReleaseTime = 0.28f;

    private Vector3 free;
    private bool pressed;

    void ITouched.OnPress(bool down)
    {
        if (down == pressed || Get<Animator>() is not null || (down && Get<Button>() is { IsEnabled: false }))
            return;

        if (down && Get<ScaleTween>() is not { Enabled: true })
            free = Node.LocalScale;
        pressed = down;
        if (down)
            ScaleTween.Begin(Node, PressTime, free * Pressed).curve = Curve.QuadOut;
        else
            ScaleTween.Begin(Node, ReleaseTime, free).curve = Curve.BackOut;
    }

    protected override void OnDisable()
    {
        if (!pressed)
            return;
        pressed = false;
        ScaleTween.Begin(Node, duration: 0, free);
    }
}
