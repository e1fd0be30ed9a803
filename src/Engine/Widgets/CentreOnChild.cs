using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Lets a scroll view come to rest with one of this object's children in the middle.</summary>
public class CentreOnChild : Component
{
    public float Strength { get; set; } = 8;
    public Node? Centred { get; private set; }
    public EventList<Node> Centring { get; } = new();
    public Action? Finished { get; set; }

    protected ScrollView? View => field.Alive() ?? (field = Node.GetAbove<ScrollView>());

    protected internal override void OnFirstFrame()
    {
        if (View is { } view)
            view.CentreOnChild = this;
        Recenter();
    }

    /// <summary>Turns to the shown child that lies nearest to where the momentum would lead.</summary>
    public virtual void Recenter()
    {
        if (View?.Panel is not { } panel)
            return;
        if (Nearest(PickingPoint(panel, View)) is { } child)
            CentreOn(child);
    }

    public void CentreOn(Node child)
    {
        if (View is not { Panel: { } panel } view)
            return;

        Centred = child;
        var way = view.Node.ToLocal(panel.WorldCorners.Centre) - view.Node.ToLocal(child.Position);
        if (view.Movement == Movement.Vertical)
            way.X = 0;
        if (view.Movement == Movement.Horizontal)
            way.Y = 0;
        view.Momentum = default;
        PanelSpring.Begin(view.Node, view.Node.LocalPosition + way with { Z = 0 }, Strength).Finished = Finished;
        Centring.Raise(child);
    }

    /// <summary>The middle of the view, pulled back by the momentum that would still carry the content on.</summary>
    protected virtual Vector3 PickingPoint(Panel panel, ScrollView view) =>
        panel.WorldCorners.Centre - new Vector3(view.Momentum * view.MomentumAmount * 0.25f, 0);

    protected Node? Nearest(Vector3 point)
    {
        Node? nearest = null;
        float least = float.MaxValue;
        foreach (var child in Node.Children)
        {
            float distance = Vector3.DistanceSquared(child.Position, point);
            if (!child.Shown || distance >= least)
                continue;
            (nearest, least) = (child, distance);
        }

        return nearest;
    }
}
