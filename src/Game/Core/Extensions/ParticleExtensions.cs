using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Starts and stops all particles that are shown on and below an object.</summary>
public static class ParticleExtensions
{
    public static void PlayParticles(this Node node, bool withChildren)
    {
        foreach (var particles in node.GetAllBelow<ParticleRenderer>())
            particles.Play(withChildren);
    }

    public static void StopParticles(this Node node, bool withChildren)
    {
        foreach (var particles in node.GetAllBelow<ParticleRenderer>())
            particles.Stop(withChildren);
    }
}
