using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Moves a scrolled panel towards a place, in real time: fast at first, then ever slower. It rests until it is begun.</summary>
public class PanelSpring : Component
{
    public PanelSpring() => Enabled = false;

    public Vector3 Target { get; set; }
    public float Strength { get; set; } = 10;

    /// <summary>Called once at the end; a new start replaces it.</summary>
    public Action? Finished { get; set; }

    /// <summary>Starts the object's spring, or a new one.</summary>
    public static PanelSpring Begin(Node node, Vector3 target, float strength)
    {
        var spring = node.GetOrAdd<PanelSpring>();
        spring.Target = target;
        spring.Strength = strength;
        spring.Finished = null;
        spring.Enabled = true;
        return spring;
    }

    public static void Stop(Node node)
    {
        if (node.Get<PanelSpring>() is { } spring)
            spring.Enabled = false;
    }

    /// <summary>Returns the next position. One long step leads as far as many short ones.</summary>
    public static Vector3 Step(Vector3 from, Vector3 to, float strength, float seconds) =>
        from + (to - from) * (1 - MathF.Exp(-strength * seconds));

    protected internal override void OnFrame()
    {
        var from = Node.LocalPosition;
        var next = Step(from, Target, Strength, SceneWorld.Clock.RealDelta);
        bool arrived = Vector3.DistanceSquared(next, Target) < 0.25f;
        Move(arrived ? Target : next);
        if (arrived)
            Finish();
    }

    /// <summary>Moves the panel and shifts its clip region back, so that the view stands still over the content.</summary>
    protected void Move(Vector3 to)
    {
        var moved = to - Node.LocalPosition;
        Node.LocalPosition = to;
        if (Node.Get<Panel>() is { } panel)
            panel.ClipOffset -= new Vector2(moved.X, moved.Y);
        Node.Get<ScrollView>()?.UpdateScrollBars();
    }

    /// <summary>Ends where it stands, and calls <see cref="Finished"/>.</summary>
    public void Finish()
    {
        Enabled = false;
        var finished = Finished;
        Finished = null;
        SceneWorld.Widgets.CurrentSpring = this;
        try
        {
            finished?.Invoke();
        }
        finally
        {
            SceneWorld.Widgets.CurrentSpring = null;
        }
    }
}
