using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>
/// More operations of <see cref="Math"/>: they convert between window pixels, counted from the top left, and the world. The game doesn't use it yet.
/// </summary>
public static class CameraHelpers
{
    extension(Math)
    {
        /// <summary>Returns where the ray's line meets the plane, which may be behind its origin; the origin when it never does.</summary>
        public static Vector3 PlaneRayIntersection(Plane plane, Ray ray) => ray.At(ray.DistanceTo(plane));

        public static Vector3 ScreenPointToWorldPointOnPlane(Vector2 screenPoint, Plane plane, Camera camera) =>
            Math.PlaneRayIntersection(plane, camera.RayThrough(screenPoint));

        /// <summary>Returns zero without a main camera.</summary>
        public static Vector2 WorldPointToScreenSpace(Vector3 point) => SceneWorld.Current.Painter.MainCamera?.ToPixel(point) ?? default;

        /// <summary>Whether the main camera has the point within its view, at any depth.</summary>
        public static bool WorldPointInViewport(Vector3 point) =>
            SceneWorld.Current.Painter.MainCamera!.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

        /// <summary>Returns the upright rotation with which something at the eye's place faces the other point.</summary>
        public static Quaternion LookRotation(Vector3 lookPoint, Vector3 eyePoint)
        {
            var way = (lookPoint - eyePoint).NormalizedOrZero();
            return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Asin(way.Y), 0);
        }
    }
}
