using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>
/// Makes an endless strip of its shown children, inside a clipping panel: child i stands i items below or to the right of the first,
/// and moves by whole lengths of the strip to where it is nearest to the middle of the view.
/// </summary>
public class WrapContent : Component
{
    public float ItemSize { get; set; } = 100;

    public bool Horizontal { get; set; }

    /// <summary>A child has taken another place; it comes with its index.</summary>
    public EventList<(Node Child, int Index)> Wrapped { get; } = new();

    protected internal override double DueIn => double.PositiveInfinity;

    /// <summary>Runs by itself in every frame.</summary>
    public void Wrap()
    {
        int count = 0;
        foreach (var child in Node.Children)
            if (child.Active)
                count++;
        if (count == 0 || ItemSize <= 0 || Node.GetAbove<Panel>() is not { } panel)
            return;

        var direction = Horizontal ? Vector3.UnitX : -Vector3.UnitY;
        float middle = Vector3.Dot(Node.ToLocal(panel.Node.ToWorldPoint(new(panel.FinalClip.X, panel.FinalClip.Y, 0))), direction);
        float length = count * ItemSize;
        int index = 0;
        foreach (var child in Node.Children)
        {
            if (!child.Active)
                continue;

            float home = index * ItemSize;
            var place = direction * (home + MathF.Round((middle - home) / length) * length);
            if (place != child.LocalPosition)
            {
                child.LocalPosition = place;
                panel.Get<ScrollView>()?.InvalidateBounds();
                Wrapped.Raise((child, index));
            }

            index++;
        }
    }

    protected internal override void OnLateFrame() => Wrap();
}
