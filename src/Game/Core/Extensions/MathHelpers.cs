using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core.Extensions;

/// <summary>More operations of <see cref="Math"/>: random numbers, two ways to round, headings and planes. The game doesn't use it yet.</summary>
public static class MathHelpers
{
    private const float DegreesPerRadian = 57.29578f, TwoPi = 6.2831855f, HalfPi = 1.5707964f, QuarterPi = 0.7853982f;

    extension(Math)
    {
        /// <summary>Returns a random whole number between the two, both included, whichever is larger; with a sign it may be negated.</summary>
        public static int RandomInt(int min, int max, bool sign)
        {
            if (min > max)
                (min, max) = (max, min);
            int value = RandomSource.Instance.Next(min, max < int.MaxValue ? max + 1 : max);
            return sign ? value * Math.RandomSign() : value;
        }

        /// <summary>Returns 1 two times in three, and else -1.</summary>
        public static int RandomSign() => Math.RandomInt(min: 0, max: 2, sign: false) != 0 ? 1 : -1;

        public static bool RandomBool() => Math.RandomInt(min: 0, max: 1, sign: false) == 0;

        public static float RandomFloat(float min, float max) => RandomSource.Instance.Between(Math.Min(min, max), Math.Max(min, max));

        public static float RandomFloat01() => Math.RandomFloat(0, 1);

        /// <summary>Rounds halves away from zero.</summary>
        public static int RoundFromZeroToInt(float value) => (int)Math.Round((double)value, MidpointRounding.AwayFromZero);

        /// <summary>Returns this percentage of the rate as a whole number. Halves are rounded to the even one.</summary>
        public static float Rate2Percent(float percent, float rate) => MathF.Round((float)((double)rate * 0.01f * percent));

        public static float SqrMag(float value) => value * value;

        /// <summary>Whether p3 lies between the two planes that cut the line from p1 to p2 at its ends.</summary>
        public static bool BetweenPlaneSide(Vector3 p1, Vector3 p2, Vector3 p3)
        {
            var along = (p2 - p1).NormalizedOrZero();
            return Vector3.Dot(along, p3 - p1) > 0 && Vector3.Dot(-along, p3 - p2) > 0;
        }

        /// <summary>Heading in degrees: 0 along z, 90 along x.</summary>
        public static float HorizontalAngle(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * DegreesPerRadian;

        public static float DirToTheta(Vector3 direction) => MathF.Atan2(-direction.X, -direction.Z);

        /// <summary>The same angle in radians from 0 up to a full turn.</summary>
        public static float RadianIn2PI(float radian)
        {
            radian -= MathF.Truncate(radian / TwoPi) * TwoPi;
            return radian < 0 ? radian + TwoPi : radian;
        }

        public static bool SightAngle(Vector3 direction, float angle)
        {
            if (direction.Length() <= 0.1f)
                return true;
            float theta = Math.DirToTheta(direction with { Z = 0 }) - angle + QuarterPi;
            return Math.RadianIn2PI(theta) <= HalfPi;
        }

        /// <summary>Degrees from a to b as seen along the axis.</summary>
        public static float AngleAroundAxis(Vector3 a, Vector3 b, Vector3 axis)
        {
            a -= axis * (Vector3.Dot(a, axis) / axis.LengthSquared());
            b -= axis * (Vector3.Dot(b, axis) / axis.LengthSquared());
            float angle = a.NormalizedOrZero().ToAngle(b.NormalizedOrZero());
            return Vector3.Dot(axis, Vector3.Cross(a, b)) < 0 ? -angle : angle;
        }

        /// <summary>Interpolates from start to end, slowly at first. The value runs from 0 to 1.</summary>
        public static float EaseInCirc(float start, float end, float value) => start - (end - start) * (MathF.Sqrt(1 - value * value) - 1);
    }
}
