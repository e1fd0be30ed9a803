using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tests.Text;
using Brambello.Engine.Text;

namespace Brambello.Engine.Tests.Drawing;

/// <summary>Pictures for people to look at, written to artifacts/pictures when asked for with <c>--explicit only</c>.</summary>
public sealed class Gallery : WorldTest
{
    private readonly Node root;

    public Gallery()
    {
        SceneWorld.AddRoot("camera").Add<Camera>().Background = new(0.3f, 0.6f, 0.9f);
        root = SceneWorld.AddRoot("gallery");
    }

    [Fact(Explicit = true)]
    public void Texts()
    {
        Show(800, GameFonts.Latin, new(), 90, "Level 17 Complete!", new(6, 10));
        Show(650, GameFonts.Latin, new(), 60, "Tap [ffdd00]gold[-] to [x] win gjpqy", new(3, 4), TextEffect.Shadow);
        Show(450, GameFonts.Korean, new(700, 0), 60, "스테이지를 클리어하고 특별한 보상을 받으세요! 꽯뷁 Level 3", new(4, 4));
        Show(150, GameFonts.Japanese, new(500, 0), 50, "ステージをクリアして、「特別なごほうび」を手に入れよう！がんばって。", default, TextEffect.None);
        Show(-150, null, new(), 50, "System font Привет", default, TextEffect.None);
        Show(-300, GameFonts.Latin, new(), 20, "Small text of twenty units, 0123456789", new(1, 1));
        Save("texts");
        SceneWorld.Screen.Resize(540, 960);
        Save("texts-small");
    }

    [Fact(Explicit = true)]
    public void Effects()
    {
        var light = Pictures.Whole(Pictures.Light());
        Particles(-300, 600, new()
        {
            Image = light,
            Count = 14,
            Life = new(0.3f, 0.6f),
            Speed = new(200, 500),
            Gravity = -900,
            Size = new(60, 0),
            Glow = true,
            Color = new(1, 0.6f, 0.2f),
        });
        Particles(250, 600, new()
        {
            Image = light,
            Count = 24,
            Life = new(0.5f, 0.9f),
            Speed = new(500, 900),
            Drag = 4,
            Trail = 0.08f,
            Size = new(24, 8),
            Glow = true,
            Color = new(0.5f, 0.9f, 1),
            LastColor = new(1, 0.3f, 1)
        });
        Particles(-300, 0, new()
        {
            Image = light,
            Rate = 40,
            Life = 1,
            Angle = new(70, 110),
            Speed = new(100, 250),
            Size = new(30, 90),
            Fade = new(0.6f, 0),
            Area = new(160, 10),
        });
        Particles(250, 0, new()
        {
            Image = Pictures.Whole(Pictures.Quarters(16)),
            Count = 30,
            Life = 2,
            Speed = new(100, 600),
            Gravity = -600,
            Drag = 1,
            Size = 24,
            Fade = 1,
            Rotation = new(0, 360),
            Spin = new(-400, 400)
        });
        var flying = root.AddChild("flying");
        var trail = flying.Add<TrailRenderer>();
        (trail.Image, trail.Color, trail.Width, trail.Glow) = (light, new(1, 0.9f, 0.3f), new(70, 10), true);
        for (int i = 0; i < 24; i++)
        {
            flying.Position = new(MathF.Cos(i / 8f) * 350, MathF.Sin(i / 8f) * 250 - 650, 0);
            Frames(1);
        }

        Save("effects");
    }

    private void Particles(float x, float y, ParticleRenderer particles)
    {
        var node = root.AddChild("particles");
        node.LocalPosition = new(x, y, 0);
        node.Add(particles);
    }

    private void Show(float y, Font? font, Vector2 box, float size, string text, Vector2 distance, TextEffect effect = TextEffect.Outline)
    {
        var node = root.AddChild("text");
        node.LocalPosition = new(0, y, 0);

        var renderer = node.Add<LayoutRenderer>();
        renderer.Layout = new()
        {
            Font = font,
            FontSize = size,
            Box = box,
            Text = text,
            Overflow = box.X > 0 ? Overflow.ResizeHeight : Overflow.ResizeFreely,
            Effect = effect,
            EffectColor = new(0.1f, 0.2f, 0.4f),
            EffectDistance = distance,
        };
    }

    private void Save(string name)
    {
        Frames(1);
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder.Name != "artifacts")
            folder = folder.Parent!;
        new PictureFile(SceneWorld.DrawList, SceneWorld.Screen.Visible, SceneWorld.Screen.Width)
            .Save(Path.Combine(folder.CreateSubdirectory("pictures").FullName, name + ".png"));
    }
}

/// <summary>Draws any text layout in the middle of its object.</summary>
public sealed class LayoutRenderer : Renderer
{
    public TextLayout Layout { get; set; } = null!;

    protected override void Draw(Canvas canvas, Color color, Look look) => Layout.Draw(canvas, Node.ToWorld, new(0.5f, 0.5f), color, look);
}
