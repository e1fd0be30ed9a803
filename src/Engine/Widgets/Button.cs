using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>Hands a click to its handlers in order, and shows its state by a colour and a sprite.</summary>
public class Button : Component, ITouched
{
    private static readonly Color[] usualColors = [Color.White, new(1, 1, 1), new(0.86f, 0.86f, 0.9f), new(0.6f, 0.6f, 0.6f)];

    private readonly Color[] colors = [.. usualColors];
    private readonly string?[] sprites = new string?[4];

    public EventList<Button> Clicked { get; } = new();

    /// <summary>The widget that shows the state: the one on its own object when none is set.</summary>
    public Widget? Target { get; set; }

    public ButtonState State { get; private set; }

    /// <summary>A disabled button takes no clicks.</summary>
    public bool IsEnabled => Enabled && State != ButtonState.Disabled && Get<TouchArea>() is not { Enabled: false };

    /// <summary>The sprite of the normal state; the others fall back to it.</summary>
    public string? NormalSprite
    {
        get => sprites[0] ?? (Shown as AtlasSprite)?.SpriteName;
        set => SetSprite(ButtonState.Normal, value);
    }

    private Widget? Shown => Target.Alive() ?? Node.Get<Widget>();

    public void SetColor(ButtonState state, Color color)
    {
        colors[(int)state] = color;
        if (state == State)
            Show();
    }

    public void SetSprite(ButtonState state, string? name)
    {
        sprites[(int)state] = name;
        Show();
    }

    public void SetState(ButtonState state)
    {
        if (State == state)
            return;

        if (sprites[0] is null && Shown is AtlasSprite sprite)
            sprites[0] = sprite.SpriteName;
        State = state;
        Show();
    }

    void ITouched.OnPress(bool pressed)
    {
        if (State != ButtonState.Disabled)
            SetState(pressed ? ButtonState.Pressed : ButtonState.Normal);
    }

    void ITouched.OnHover(bool over)
    {
        if (State != ButtonState.Disabled)
            SetState(over ? ButtonState.Hover : ButtonState.Normal);
    }

    void ITouched.OnClick() => OnClick();

    /// <summary>Runs the handlers, unless another button's click is being handed out.</summary>
    public virtual void OnClick()
    {
        var touches = SceneWorld.Touches;
        if (touches.CurrentButton is not null || !IsEnabled)
            return;

        touches.CurrentButton = this;
        try
        {
            Clicked.Raise(this);
        }
        finally
        {
            touches.CurrentButton = null;
        }
    }

    protected internal override void OnDisable()
    {
        if (State != ButtonState.Disabled)
            SetState(ButtonState.Normal);
    }

    private void Show()
    {
        if (Shown is not { } widget)
            return;

        widget.Color = colors[(int)State].WithAlpha(widget.Alpha);
        if (widget is AtlasSprite picture && (sprites[(int)State] ?? sprites[0]) is { } name)
            picture.SpriteName = name;
    }
}
