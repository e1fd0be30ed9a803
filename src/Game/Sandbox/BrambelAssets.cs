using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Sandbox;

/// <summary>What the player of the sandbox holds. It lasts through all its scenes and is never stored.</summary>
public sealed class BrambelAssets
{
    /// <summary>Where something was opened last; the camera glides there.</summary>
    public Vector3 EventPosition;
    public int BrambStar, BrambDung, BrambTablet;

    /// <summary>The number of steps that are open when the planet appears.</summary>
    public int OpenStageLevel;

    /// <summary>An animal's counter at this value is a need.</summary>
    public int AnimalStateMax = 10000;

    /// <summary>Seconds between two rises of an animal's counters.</summary>
    public float AnimalAICycleTime = 20;

    public static BrambelAssets Instance => Run.Of<BrambelAssets>();
}
