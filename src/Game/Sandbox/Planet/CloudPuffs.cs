using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>Lets the puffs below it follow the alpha of the panel above. They shrink as well, since a see-through cloud shows each of them.</summary>
public sealed class CloudPuffs : Component
{
    private const float FadePerSecond = 1.2f;

    private Panel cover = null!;
    private (ModelRenderer Model, Vector3 Size)[] puffs = [];
    private float shown = 1;

    protected override double DueIn => shown == cover.Alpha ? double.PositiveInfinity : 0;

    protected override void OnCreate()
    {
        cover = Node.GetAbove<Panel>() ?? throw new InvalidOperationException($"{Node} lies below no panel.");
        puffs = [.. Node.GetAllBelow<ModelRenderer>().Select(static puff => (puff, puff.Node.LocalScale))];
    }

    protected override void OnFrame()
    {
        if (shown == cover.Alpha)
            return;

        shown = Math.Max(cover.Alpha, shown - FadePerSecond * SceneWorld.Clock.Delta);
        foreach (var (puff, size) in puffs)
        {
            puff.Enabled = shown > 0;
            puff.Alpha = Math.Min(1, 3 * shown);
            puff.Node.LocalScale = size * MathF.Sqrt(shown);
        }
    }
}
