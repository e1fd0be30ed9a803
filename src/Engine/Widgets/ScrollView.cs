using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

public enum Movement { Horizontal, Vertical, Unrestricted }

/// <summary>
/// Lets the player drag the content of a clipping panel on its own object. Scrolling moves the panel and shifts its clip
/// region by the opposite, so that the view stands still.
/// </summary>
public class ScrollView : Component
{
    private const float Damping = 9, WheelStep = 120, BounceStrength = 13;

    private Bounds2 bounds;
    private bool boundsKnown, pressed, moving;
    private double pressedAt;

    public Movement Movement { get; set; } = Movement.Vertical;

    /// <summary>How much of a flick carries on.</summary>
    public float MomentumAmount { get; set; } = 35;

    /// <summary>The units that the content moves in a frame, at 60 frames a second.</summary>
    public Vector2 Momentum { get; set; }

    public ScrollBar? HorizontalBar { get; set; }
    public ScrollBar? VerticalBar { get; set; }
    public CentreOnChild? CentreOnChild { get; set; }

    public EventList<ScrollView> DragEnded { get; } = new();
    public EventList<ScrollView> StoppedMoving { get; } = new();

    public Panel? Panel => field.Alive() ?? (field = Node.Get<Panel>());

    /// <summary>The object whose widgets are the content.</summary>
    protected virtual Node Content => Node;

    /// <summary>The rectangle around the content, in this object's space.</summary>
    public Bounds2 Bounds
    {
        get
        {
            if (!boundsKnown)
                bounds = Layout.BoundsOf(Content, Node);
            boundsKnown = true;
            return bounds;
        }
    }

    private bool MovesX => Movement != Movement.Vertical;
    private bool MovesY => Movement != Movement.Horizontal;

    public void InvalidateBounds() => boundsKnown = false;

    /// <summary>Back to the start of the content, at once.</summary>
    public void ResetPosition()
    {
        PanelSpring.Stop(Node);
        Momentum = default;
        InvalidateBounds();
        SetDragAmount(0, 0);
    }

    /// <summary>Shows a part of the content: 0 its start, 1 its end.</summary>
    public void SetDragAmount(float x, float y)
    {
        if (Panel is not { } panel || !Bounds.Any)
            return;

        var (content, clip) = (Bounds, panel.FinalClip);
        float left = content.Min.X + (content.Max.X - clip.Z - content.Min.X) * x;
        float top = content.Max.Y + (content.Min.Y + clip.W - content.Max.Y) * y;
        var wanted = new Vector2(MovesX ? left + clip.Z / 2 : clip.X, MovesY ? top - clip.W / 2 : clip.Y);
        MoveContent(new Vector2(clip.X, clip.Y) - wanted);
        UpdateScrollBars();
    }

    /// <summary>Moves the content, in this object's own units.</summary>
    public void MoveContent(Vector2 by)
    {
        if (by == default)
            return;

        Node.LocalPosition += new Vector3(by, 0);
        if (Panel is { } panel)
            panel.ClipOffset -= by;
    }

    /// <summary>Brings content that was pulled too far back into view. True when it had to move.</summary>
    public bool RestrictWithinBounds(bool atOnce, bool horizontally = true, bool vertically = true)
    {
        if (Panel is not { } panel || !Bounds.Any)
            return false;

        var offset = panel.ConstrainOffset(Bounds.Min, Bounds.Max);
        offset = new(horizontally ? offset.X : 0, vertically ? offset.Y : 0);
        if (offset.LengthSquared() < 0.01f)
            return false;

        if (atOnce)
        {
            MoveContent(offset);
            Momentum = default;
        }
        else
            PanelSpring.Begin(Node, Node.LocalPosition + new Vector3(offset, 0), BounceStrength);
        return true;
    }

    public virtual void UpdateScrollBars()
    {
        if (Panel is not { } panel || !Bounds.Any)
            return;

        var (content, clip) = (Bounds, panel.FinalClip);
        Update(HorizontalBar, clip.X - clip.Z / 2 - content.Min.X, clip.Z, content.Size.X);
        Update(VerticalBar, content.Max.Y - clip.Y - clip.W / 2, clip.W, content.Size.Y);

        static void Update(ScrollBar? bar, float before, float view, float length)
        {
            if (bar.Gone())
                return;
            bar.BarSize = length <= 0 ? 1 : view / length;
            bar.Value = length <= view ? 0 : before / (length - view);
        }
    }

    public virtual void Press(bool down)
    {
        if (!Running || pressed == down)
            return;

        pressed = down;
        if (down)
        {
            pressedAt = SceneWorld.Clock.RealNow;
            Momentum = default;
            PanelSpring.Stop(Node);
            InvalidateBounds();
            return;
        }

        moving = true;
        DragEnded.Raise(this);
        if (CentreOnChild.Alive() is { } centre)
            centre.Recenter();
        else
            RestrictWithinBounds(atOnce: false, MovesX, MovesY);
    }

    /// <summary>Units on the screen, y up.</summary>
    public virtual void Drag(Vector2 delta)
    {
        if (!Running)
            return;

        var scale = Node.Parent?.WorldScale ?? Vector3.One;
        var by = new Vector2(MovesX ? delta.X / scale.X : 0, MovesY ? delta.Y / scale.Y : 0);
        // Outside of its bounds the content follows only half way.
        if (Panel is { } panel && Bounds.Any && panel.ConstrainOffset(Bounds.Min, Bounds.Max).LengthSquared() > 1)
            by *= 0.5f;
        // The first drag includes what the touch moved before it counted as one, so its time runs from the press.
        double seconds = Momentum == default ? SceneWorld.Clock.RealNow - pressedAt : SceneWorld.Clock.RealDelta;
        float frames = Math.Max(0.2f, (float)seconds * 60);
        Momentum = Vector2.Lerp(Momentum, by / frames, 0.6f);
        MoveContent(by);
        UpdateScrollBars();
    }

    public virtual void Scroll(float steps)
    {
        if (!Running)
            return;
        Momentum += new Vector2(MovesX && !MovesY ? steps : 0, MovesY ? -steps : 0) * (WheelStep / 8);
        moving = true;
    }

    protected internal override double DueIn => pressed || moving ? 0 : double.PositiveInfinity;

    protected internal override void OnEnable() => UpdateScrollBars();

    protected internal override void OnDisable() => pressed = false;

    protected internal override void OnLateFrame()
    {
        float seconds = SceneWorld.Clock.RealDelta;
        if (pressed)
        {
            Momentum *= MathF.Exp(-Damping * seconds); // a finger that rests gives no push
            return;
        }

        if (!moving)
            return;

        if (Momentum.LengthSquared() > 0.01f && Node.Get<PanelSpring>() is not { Running: true })
        {
            MoveContent(new Vector2(MovesX ? Momentum.X : 0, MovesY ? Momentum.Y : 0) * (seconds * 60));
            Momentum *= MathF.Exp(-4 * seconds);
            if (RestrictWithinBounds(atOnce: false, MovesX, MovesY))
                Momentum = default;
            UpdateScrollBars();
            return;
        }

        Momentum = default;
        if (Node.Get<PanelSpring>() is { Running: true })
            return;
        moving = false;
        StoppedMoving.Raise(this);
    }
}
