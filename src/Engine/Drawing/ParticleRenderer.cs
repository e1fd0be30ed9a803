using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

public enum ParticleShape { Box, Disc, Ring }

/// <summary>
/// Throws out sprites as particles, in game time. Each particle's place follows from its age alone, so nothing is moved from frame to
/// frame and a run without a window spends nothing on it. Angles are in degrees, counter-clockwise from the right.
/// </summary>
public sealed class ParticleRenderer : Renderer
{
    private struct Particle
    {
        public double Born;
        public float Life, Angle, Spin, Scale, Gravity;
        public Vector2 Start, Speed;
    }

    private const float ShortestTrail = 0.1f;

    private Particle[] particles = [];
    private int newest, count;
    private double began, nextBirth, lastEnd;
    private bool emits, burstIsDue;
    private uint seed;

    public Sprite? Image { get; set; }

    /// <summary>Seconds until it starts.</summary>
    public float Delay { get; set; }

    /// <summary>Thrown all at once when it starts.</summary>
    public int Count { get; set; }

    /// <summary>Thrown in each second after that.</summary>
    public float Rate { get; set; }

    /// <summary>Seconds for which the rate holds; 0 until it is stopped.</summary>
    public float Duration { get; set; }

    public FloatRange Life { get; set; } = 0.5f;
    public FloatRange Speed { get; set; } = 100;
    public FloatRange Angle { get; set; } = new(0, 360);

    /// <summary>Added to the upward speed in each second.</summary>
    public float Gravity { get; set; }

    /// <summary>How strongly the air slows particles down; 0 for not at all.</summary>
    public float Drag { get; set; }

    /// <summary>Height at birth and at the end.</summary>
    public FloatRange Size { get; set; } = 30;

    /// <summary>A factor for the size, picked for each particle.</summary>
    public FloatRange Variety { get; set; } = 1;

    /// <summary>Opacity at birth and at the end.</summary>
    public FloatRange Fade { get; set; } = new(1, 0);

    /// <summary>The colour that particles reach at their end.</summary>
    public Color? LastColor { get; set; }

    /// <summary>Adds light instead of covering what is behind.</summary>
    public bool Glow { get; set; }

    /// <summary>Stretches each particle over the way that it covers in so many seconds.</summary>
    public float Trail { get; set; }

    public FloatRange Rotation { get; set; }

    /// <summary>Degrees that a particle turns in a second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>Where particles are born, over <see cref="Area"/> around the object.</summary>
    public ParticleShape Shape { get; set; }

    public Vector2 Area { get; set; }

    /// <summary>Particles stay behind when the object moves on.</summary>
    public bool StaysBehind { get; set; }

    /// <summary>Starts whenever it is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>It plays in real time, also above a game that stands still.</summary>
    public bool Unscaled { get; set; }

    /// <summary>It still throws particles, or some are left.</summary>
    public bool IsPlaying => burstIsDue || (emits && Emits(Now)) || Now < lastEnd;

    private double Now => Unscaled ? SceneWorld.Clock.RealNow : SceneWorld.Clock.Now;

    /// <summary>Begins anew, unless it plays already.</summary>
    public void Play(bool withChildren = true)
    {
        if (!emits || !IsPlaying)
        {
            (emits, burstIsDue) = (true, Count > 0);
            began = nextBirth = Now + Delay;
        }

        if (withChildren)
            Below(Node, static p => p.Play(withChildren: false));
    }

    /// <summary>Throws no more particles; those in the air live on.</summary>
    public void Stop(bool withChildren = true)
    {
        emits = burstIsDue = false;
        if (withChildren)
            Below(Node, static p => p.Stop(withChildren: false));
    }

    /// <summary>Removes all particles.</summary>
    public void Clear() => (count, lastEnd) = (0, 0);

    protected internal override void OnCreate() => seed = (uint)Id * 2654435761;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Clear();
        emits = false;
        if (PlaysAtOnce)
            Play(withChildren: false);
    }

    private static void Below(Node node, Action<ParticleRenderer> what)
    {
        foreach (var child in node.Children)
        {
            if (!child.Shown)
                continue;

            if (child.Get<ParticleRenderer>() is { } particles)
                what(particles);
            Below(child, what);
        }
    }

    private bool Emits(double time) => Rate > 0 && (Duration <= 0 || time < began + Duration);

    private void Emit()
    {
        if (!emits)
            return;

        double now = Now;
        if (now < began)
            return;

        if (burstIsDue)
        {
            Reserve();
            for (int i = 0; i < Count; i++)
                Add(began);
            burstIsDue = false;
        }

        if (Rate <= 0)
            return;

        nextBirth = Math.Max(nextBirth, now - Math.Max(Life.From, Life.To)); // those before have died unseen
        for (; nextBirth <= now && Emits(nextBirth); nextBirth += 1 / Rate)
            Add(nextBirth);
    }

    private void Reserve()
    {
        int most = Count + (int)MathF.Ceiling(Rate * Math.Max(Life.From, Life.To)) + 1;
        if (particles.Length >= most)
            return;

        var larger = new Particle[most];
        for (int i = 0; i < count; i++)
            larger[i] = particles[(newest - i + particles.Length) % particles.Length];
        Array.Reverse(larger, 0, count);
        particles = larger;
        newest = Math.Max(0, count - 1);
    }

    private void Add(double born)
    {
        if (particles.Length == 0)
            Reserve();
        newest = (newest + 1) % particles.Length;
        count = Math.Min(count + 1, particles.Length);

        ref var p = ref particles[newest];
        var (sin, cos) = MathF.SinCos(Pick(Angle) * (MathF.PI / 180));
        p = new()
        {
            Born = born,
            Life = Math.Max(0.001f, Pick(Life)),
            Angle = Pick(Rotation),
            Spin = Pick(Spin),
            Scale = Pick(Variety),
            Gravity = Gravity,
            Start = Birthplace(),
            Speed = new Vector2(cos, sin) * Pick(Speed),
        };

        if (StaysBehind)
        {
            ref readonly var toWorld = ref Node.ToWorld;
            p.Start = Vector3.Transform(new(p.Start, 0), toWorld).AsVector2();
            p.Speed = Vector3.TransformNormal(new(p.Speed, 0), toWorld).AsVector2();
            float zoom = new Vector2(toWorld.M21, toWorld.M22).Length();
            p.Scale *= zoom;
            p.Gravity *= zoom;
        }

        lastEnd = Math.Max(lastEnd, born + p.Life);
    }

    private Vector2 Birthplace()
    {
        if (Area == default)
            return default;
        if (Shape == ParticleShape.Box)
            return new Vector2(Pick(new(-0.5f, 0.5f)), Pick(new(-0.5f, 0.5f))) * Area;
        var (sin, cos) = MathF.SinCos(Pick(new(0, MathF.Tau)));
        return new Vector2(cos, sin) * Area / 2 * (Shape == ParticleShape.Ring ? 1 : MathF.Sqrt(Pick(new(0, 1))));
    }

    /// <summary>Uses a random generator of its own, because an effect must not change the game's random numbers.</summary>
    private float Pick(FloatRange range)
    {
        uint number = seed += 0x9E3779B9;
        number = (number ^ number >> 16) * 0x21F0AAAD;
        number = (number ^ number >> 15) * 0x735A2D97;
        return range.At((number ^ number >> 15) / (float)uint.MaxValue);
    }

    private Vector2 PlaceAt(in Particle p, float age)
    {
        float way = Drag > 0 ? (1 - MathF.Exp(-Drag * age)) / Drag : age;
        float fall = Drag > 0 ? (age - way) / Drag : age * age / 2;
        return p.Start + p.Speed * way + new Vector2(0, p.Gravity * fall);
    }

    protected override void Draw(Canvas canvas, Color color, Look look)
    {
        Emit();
        if (count == 0)
            return;

        double now = Now;
        var image = Image ?? Canvas.White;
        var uv = image.Uv;
        float aspect = (float)image.Width / image.Height;
        var toScreen = canvas.ToScreen(StaysBehind ? Matrix4x4.Identity : Node.ToWorld);
        if (Glow)
            look = look with { Glow = 255 };
        var last = LastColor is { } end ? (end * SharedMaterial.Color) with { A = color.A * end.A } : color;
        for (int i = count - 1; i >= 0; i--)
        {
            ref readonly var p = ref particles[(newest - i + particles.Length) % particles.Length];
            float age = (float)(now - p.Born);
            if (age < 0 || age >= p.Life)
                continue;

            float part = age / p.Life, height = Size.At(part) * p.Scale / 2, alpha = Fade.At(part);
            if (height <= 0 || alpha <= 0)
                continue;

            var middle = PlaceAt(p, age);
            var (sin, cos) = MathF.SinCos((p.Angle + p.Spin * age) * (MathF.PI / 180));
            var up = new Vector2(-sin, cos) * height;
            var right = new Vector2(cos, sin) * height * aspect;
            var way = Trail > 0 ? middle - PlaceAt(p, Math.Max(0, age - Trail)) : Vector2.Zero;
            float length = way.Length();
            if (length > ShortestTrail)
            {
                var along = way / length;
                middle -= way / 2;
                right = along * (length / 2 + height * aspect);
                up = new Vector2(-along.Y, along.X) * height;
            }

            var tint = last == color ? color : Color.Lerp(color, last, part);
            uint packed = tint.WithAlpha(tint.A * alpha).Packed;
            var vertices = canvas.Quads(image.Texture, 1);
            canvas.SetVertex(ref vertices[0], toScreen, middle - right - up, new(uv.X, uv.W), packed, look);
            canvas.SetVertex(ref vertices[1], toScreen, middle - right + up, new(uv.X, uv.Y), packed, look);
            canvas.SetVertex(ref vertices[2], toScreen, middle + right + up, new(uv.Z, uv.Y), packed, look);
            canvas.SetVertex(ref vertices[3], toScreen, middle + right - up, new(uv.Z, uv.W), packed, look);
        }
    }
}
