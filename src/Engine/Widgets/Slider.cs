using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>A value from 0 to 1 that fills a widget and moves a thumb; the player may drag it when it takes touches.</summary>
public class Slider : Component, ITouched
{
    private float value = 1;
    private float fullSize;

    /// <summary>The widget that fills: a filled sprite by its amount, any other by its width or height.</summary>
    public Widget? Fill { get; set; }

    public Node? Thumb { get; set; }
    public bool Vertical { get; set; }

    /// <summary>Raised by every change, also by code.</summary>
    public EventList<Slider> Changed { get; } = new();

    public EventList<Slider> DragEnded { get; } = new();

    public float Value
    {
        get => value;
        set
        {
            float wanted = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value == wanted)
                return;

            this.value = wanted;
            Show();
            Changed.Raise(this);
        }
    }

    protected internal override void OnCreate() => Show();

    protected virtual void Show()
    {
        if (Fill.Alive() is { } fill)
        {
            if (fullSize == 0)
                fullSize = Vertical ? fill.Height : fill.Width;
            if (fill is PictureWidget { Type: Filling.Filled } picture)
                picture.FillAmount = value;
            else
            {
                // Below the sprite's own least size it would not shrink any further, so it goes.
                fill.Enabled = value > 0;
                if (Vertical)
                    fill.Height = fullSize * value;
                else
                    fill.Width = fullSize * value;
            }
        }

        if (Thumb.Alive() is { } thumb && Track() is var (box, space))
        {
            var at = Vertical
                ? new Vector3((box.X + box.Z) / 2, box.Y + (box.W - box.Y) * value, 0)
                : new(box.X + (box.Z - box.X) * value, (box.Y + box.W) / 2, 0);
            thumb.Position = space.ToWorldPoint(at);
        }
    }

    void ITouched.OnPress(bool pressed)
    {
        if (!Enabled)
            return;

        if (pressed)
            Follow();
        else
            DragEnded.Raise(this);
    }

    void ITouched.OnDrag(Vector2 delta)
    {
        if (Enabled)
            Follow();
    }

    /// <summary>Takes the value under the finger.</summary>
    private void Follow()
    {
        if (SceneWorld.Touches.CurrentCamera is not { } camera || Track() is not var (box, space))
            return;
        var at = space.ToLocal(camera.ToWorld(SceneWorld.Screen.ToUnits(SceneWorld.Input.Position)));
        Value = Vertical ? (at.Y - box.Y) / (box.W - box.Y) : (at.X - box.X) / (box.Z - box.X);
    }

    private (Vector4 Box, Node Space)? Track() => Node.Get<Widget>() is { } widget ? (widget.Box, Node) : null;
}
