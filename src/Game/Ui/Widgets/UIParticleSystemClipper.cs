using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Keeps particles inside the clipping panel that they fly in. The game doesn't use it yet.</summary>
public sealed class UIParticleSystemClipper : Component
{
    private const double Interval = 0.5;

    private readonly List<ParticleRenderer> found = [];

    protected override void OnFirstFrame()
    {
        var panel = Get<Panel>() ?? throw new ArgumentException("The right panel can't be found.");
        if (panel.Clipping != Clipping.Soft)
            throw new InvalidOperationException("Don't need to clip");
        Clip(panel);
        SceneWorld.Calls.Every(this, Interval, Interval, () => Clip(panel));
    }

    private void Clip(Panel panel)
    {
        var (clip, place) = (panel.FinalClip, panel.Node.Position);
        float x = clip.X + place.X, y = clip.Y + place.Y;
        var area = new Vector4(x - clip.Z / 2, y - clip.W / 2, x + clip.Z / 2, y + clip.W / 2);
        found.Clear();
        foreach (var particles in Node.GetAllBelow(into: found))
        {
            particles.Material.Shader = Shader.AreaClip;
            particles.Material.Set(MaterialProperty.Area, area);
        }
    }
}
