using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>More operations of <see cref="Math"/>: between the window, in pixels from its top left, and the world.</summary>
public static class CameraHelpers
{
    extension(Math)
    {
        /// <summary>Where the ray's line meets the plane, which may be behind its origin; the origin when it never does.</summary>
        public static Vector3 PlaneRayIntersection(Plane plane, Ray ray) => ray.At(ray.DistanceTo(plane));

        public static Vector3 ScreenPointToWorldPointOnPlane(Vector2 screenPoint, Plane plane, Camera camera) =>
            Math.PlaneRayIntersection(plane, camera.RayThrough(screenPoint));

        /// <summary>Zero without a main camera.</summary>
        public static Vector2 WorldPointToScreenSpace(Vector3 point) => SceneWorld.Current.Painter.MainCamera?.ToPixel(point) ?? default;

        /// <summary>Whether the main camera has the point within its view, at any depth.</summary>
        public static bool WorldPointInViewport(Vector3 point) =>
            SceneWorld.Current.Painter.MainCamera!.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

        /// <summary>Turns something at the eye's place so that it faces the other point, upright.</summary>
        public static Quaternion LookRotation(Vector3 lookPoint, Vector3 eyePoint)
        {
            var way = (lookPoint - eyePoint).NormalizedOrZero();
            return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Asin(way.Y), 0);
        }
    }
}
