using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>
/// Keeps its object's origin where the sea ends on the screen, so that what is painted around it is a sky and a sea which fit the world's camera.
/// The world is so small that the sea ends soon, but always behind the last ground.
/// </summary>
public sealed class Horizon : Component
{
    /// <summary>How far the sea reaches from the viewer.</summary>
    private const float SeaReach = 59;

    /// <summary>A sea that ends above the screen fills it, whatever lies beyond.</summary>
    private const float Highest = 1200;

    /// <summary>The clouds come round again after so many units. A whole turn of the camera passes four such rounds.</summary>
    private const float CloudRound = 4400;

    private const int CloudRoundsInTurn = 4;

    /// <summary>The middle and the half axes of an ellipse around all grounds, in x and z.</summary>
    private static readonly Vector2 landCentre = new(0, 3.5f), landReach = new(26, 18.5f);

    /// <summary>The clouds, which stand still in the world when the camera turns.</summary>
    public Node[] mClouds = [];

    private float[] cloudPlaces = [];

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnCreate() => cloudPlaces = [.. mClouds.Select(static cloud => cloud.LocalPosition.X)];

    protected override void OnBeforePaint()
    {
        if (SceneWorld.Painter is not { MainCamera: { IsPerspective: true } camera, Sun: { } sun })
            return;

        var (origin, forward) = camera.Eye;
        var eye = new Vector2(origin.X, origin.Z);
        var ahead = Vector2.Normalize(new(forward.X, forward.Z));
        float landAhead = Vector2.Dot(landCentre - eye, ahead) + (landReach * ahead).Length();
        var end = eye + ahead * Math.Max(SeaReach, landAhead);

        // The sun stands as high as the ground.
        float height = camera.ToScreenPoint(new(end.X, sun.Node.Position.Y, end.Y)).Y;
        Node.Position = Node.Position with { Y = Math.Min(height, Highest) };
        TurnClouds(MathF.Atan2(ahead.X, ahead.Y) / MathF.Tau);
    }

    private void TurnClouds(float turns)
    {
        for (int i = 0; i < mClouds.Length; i++)
        {
            float place = cloudPlaces[i] - turns * CloudRoundsInTurn * CloudRound;
            mClouds[i].LocalPosition = mClouds[i].LocalPosition with { X = MathF.IEEERemainder(place, CloudRound) };
        }
    }
}
