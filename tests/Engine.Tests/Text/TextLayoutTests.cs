using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tests.Drawing;
using Brambello.Engine.Text;
using SkiaSharp;

namespace Brambello.Engine.Tests.Text;

public sealed class TextLayoutTests : WorldTest
{
    private static TextLayout Text(string text, Overflow overflow = Overflow.ResizeFreely, float width = 0, float height = 0, float fontSize = 30) =>
        new() { Font = GameFonts.Latin, Overflow = overflow, Box = new(width, height), FontSize = fontSize, Text = text };

    private static string Lines(TextLayout layout) => string.Join("|", Enumerable.Range(0, layout.LineCount).Select(layout.LineText));

    [Theory]
    [InlineData("[00ffff]AB[-]C [x]", "ABC [x]")]
    [InlineData("[-]A[ff0000]B[00ff00]C[-]D[-][-]E", "ABCDE")]
    [InlineData("[ff00]A[gg0000]B[ ff000]C[", "[ff00]A[gg0000]B[ ff000]C[")]
    public void Colour_marks_take_no_room_and_other_brackets_are_printed(string marked, string plain)
    {
        var expected = Text(plain);
        expected.Markup = false;
        var layout = Text("before");
        layout.Text = marked;
        Assert.Equal(expected.PrintedSize, layout.PrintedSize);
        Assert.Equal(layout.PrintedSize, layout.Size);
    }

    [Fact]
    public void Marks_colour_what_follows_and_nest()
    {
        Draw(Text("A[ff0000]B[00ff00]C[-]D[-]E"), new(0.2f, 0.4f, 0.6f, 0.5f));
        uint own = new Color(0.2f, 0.4f, 0.6f, 0.5f).Packed, red = 0x800000ff, green = 0x8000ff00;
        Assert.Equal([own, red, green, red, own], Enumerable.Range(0, 5).Select(i => SceneWorld.DrawList.Vertices[i * 4].Color));
    }

    [Fact]
    public void Each_overflow_keeps_its_promise()
    {
        const string words = "Shrunk until the whole of it fits into the box";
        var free = Text(words);

        var shrunk = Text(words, Overflow.Shrink, 200, 70);
        Assert.Equal(new(200, 70), shrunk.Size);
        Assert.InRange(shrunk.PrintedFontSize, 10, 29);
        Assert.True(shrunk.PrintedSize.X <= 200.1f && shrunk.PrintedSize.Y <= 70.1f);
        Assert.Equal(30, Text("short", Overflow.Shrink, 200, 70).PrintedFontSize);

        var clamped = Text(words, Overflow.Clamp, 200, 70);
        Assert.Equal((2, 30f), (clamped.LineCount, clamped.PrintedFontSize));

        var tall = Text(words, Overflow.ResizeHeight, 200);
        Assert.Equal(200, tall.Size.X);
        Assert.InRange(tall.LineCount, (int)(free.Size.X / 200) + 1, 6);
        Assert.Equal(tall.LineCount * 30 + (tall.LineCount - 1) * 6, tall.Size.Y, 0.01f);

        var oneLine = Text(words, Overflow.Shrink, 200, 70);
        oneLine.MaxLines = 1;
        Assert.Equal(1, oneLine.LineCount);
        Assert.InRange(oneLine.PrintedSize.X, 150, 200.1f);
    }

    [Fact]
    public void Shrinking_comes_before_cutting_a_word()
    {
        var layout = Text("Incomprehensibilities", Overflow.Shrink, 150, 200);
        Assert.Equal(1, layout.LineCount);
        Assert.True(layout.PrintedFontSize < 30);
        Assert.True(Text("Incomprehensibilities", Overflow.ResizeHeight, 150).LineCount > 1);
    }

    [Fact]
    public void Line_feeds_and_spacing_count()
    {
        var one = Text("abc");
        var two = Text("abc\r\nabc");
        Assert.Equal(new(one.Size.X, 66), two.Size);
        two.Spacing = new(5, 4);
        Assert.Equal(one.Size.X + 10, two.Size.X, 0.01f);
        Assert.Equal(70, two.Size.Y, 0.01f);
        Assert.Equal(Vector2.Zero, Text("").Size);
    }

    [Theory]
    [InlineData("ごほう、びを「手に」", 3, "ごほ|う、|びを|「手|に」")]
    [InlineData("進み具合はこの端末に保存されます。", 15, "進み具合はこの端末に|保存されます。")]
    [InlineData("你好世界啊", 4, "你好世|界啊")]
    [InlineData("你好世界", 2, "你好|世界")]
    [InlineData("보상을 받으세요", 5, "보상을|받으세요")]
    [InlineData("가나다라마바사", 3, "가나다|라마바|사")]
    public void Asian_lines_break_by_their_own_rules(string text, int widthInCharacters, string expected)
    {
        var font = text[0] >= 0xAC00 ? GameFonts.Korean : GameFonts.Japanese;
        float em = new TextLayout { Font = font, Text = text[..1], Overflow = Overflow.ResizeFreely }.Size.X;
        var box = new Vector2(em * (widthInCharacters + 0.3f), 0);
        var layout = new TextLayout { Font = font, Overflow = Overflow.ResizeHeight, Box = box, Text = text, Align = new(0, 1) };
        Assert.Equal(expected, Lines(layout));
    }

    [Fact]
    public void Centred_lines_leave_no_short_word_alone()
    {
        var layout = Text("You won all of the stages today", Overflow.ResizeHeight, Text("You won all of the stages").Size.X + 1);
        Assert.Equal("You won all of|the stages today", Lines(layout));
        layout.Align = Vector2.Zero;
        Assert.Equal("You won all of the stages|today", Lines(layout));
    }

    [Fact]
    public void Centred_lines_part_no_phrase_to_become_equally_long()
    {
        var layout = new TextLayout { Font = GameFonts.Japanese, Overflow = Overflow.ResizeHeight, Text = "どうぶつたちがまたおなかを" };
        layout.Box = new(layout.PrintedSize.X + 1, 0);
        layout.Text += "すかせてる。";
        Assert.Equal("どうぶつたちがまたおなかを|すかせてる。", Lines(layout));
    }

    [Theory]
    [InlineData("キャンセル")]
    [InlineData("受けとる")]
    [InlineData("Réessayer ?")]
    public void A_short_phrase_shrinks_rather_than_breaks(string text)
    {
        var layout = new TextLayout { Font = GameFonts.Japanese, Text = text };
        layout.Box = new(layout.PrintedSize.X * 0.95f, 200);
        Assert.Equal((1, true), (layout.LineCount, layout.IsWhole));
    }

    [Fact]
    public void A_missing_character_comes_from_the_next_font()
    {
        var chain = GameFonts.Korean;
        float own = Width("A", chain), next = Width("스", chain);
        Assert.Equal(Width("A", GameFonts.Latin), own);
        Assert.Equal(own + next, Width("A스", chain), 0.01f);
        Assert.NotEqual(Width("스", GameFonts.Latin), next);

        static float Width(string text, Font font) => new TextLayout { Font = font, Text = text, Overflow = Overflow.ResizeFreely }.Size.X;
    }

    [Fact]
    public void A_character_that_no_packed_font_has_comes_from_the_machines_fonts()
    {
        const string omega = "Ω";
        var machine = SKFontManager.Default;
        // Windows and Macs choose a font for a character themselves.
        var helper = machine.GetFontFamilies()
            .Select(family => machine.MatchFamily(family, SKFontStyle.Bold))
            .Prepend(machine.MatchCharacter(omega[0]))
            .OfType<SKTypeface>()
            .Select(typeface => new Font(typeface.FamilyName, [() => typeface]))
            .FirstOrDefault(font => font.Has(omega[0]));
        Assert.SkipWhen(helper is null, "This machine has no font with Greek letters.");
        Assert.False(GameFonts.Latin.Has(omega[0]));

        var layout = Text(omega);
        Assert.Equal(new TextLayout { Font = helper, Overflow = Overflow.ResizeFreely, FontSize = 30, Text = omega }.Size.X, layout.Size.X);
        Assert.NotEqual(Text("\U0010fffd").Size.X, layout.Size.X);
        Draw(layout, Color.White);
        Assert.Equal(0, SettledAllocation());
    }

    [Fact]
    public void The_window_changes_the_pictures_of_characters_but_no_size()
    {
        var layout = Text("Level 17", Overflow.ResizeFreely, fontSize: 90);
        var size = layout.Size;
        Draw(layout, Color.White);
        var large = SceneWorld.DrawList.Vertices[2].Uv - SceneWorld.DrawList.Vertices[0].Uv;
        SceneWorld.Screen.Resize(540, 960);
        Frames(1);
        var small = SceneWorld.DrawList.Vertices[2].Uv - SceneWorld.DrawList.Vertices[0].Uv;
        Assert.Equal(size, layout.Size);
        Assert.InRange(small.X / large.X, 0.45f, 0.6f);
    }

    [Fact]
    public void An_outline_surrounds_the_characters_on_one_texture()
    {
        var layout = Text("I", fontSize: 200);
        (layout.Effect, layout.EffectColor, layout.EffectDistance) = (TextEffect.Outline, new(1, 0, 0), new(12, 12));
        Draw(layout, Color.White);
        Assert.Equal(1, SceneWorld.DrawList.Runs.Length);
        var picture = new PictureFile(SceneWorld.DrawList, SceneWorld.Screen.Visible, 1080);
        float edge = 0;
        while (picture.At(edge, 0).Y > 0.5f)
            edge++;
        Assert.Equal(new(1, 0, 0, 1), picture.At(edge + 6, 0));
        Assert.Equal(new(0, 0, 0, 1), picture.At(edge + 16, 0));
    }

    [Fact]
    public void A_full_page_begins_anew_and_no_text_shows_a_wrong_character()
    {
        Draw(Text("A", fontSize: 300), Color.White);
        var first = Draw(Text("", fontSize: 399), Color.White);
        Frames(1);
        var before = SceneWorld.DrawList.Runs[0].Texture;
        first.Effect = TextEffect.Outline;
        first.Text = "BCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
        Frames(1);
        Assert.All(SceneWorld.DrawList.Runs.ToArray(), run => Assert.False(run.Texture.Destroyed));
        Assert.NotEqual(before, SceneWorld.DrawList.Runs[0].Texture);

        var reference = SceneWorld.DrawList.Vertices[..4].ToArray();
        Frames(1);
        Assert.Equal(reference, SceneWorld.DrawList.Vertices[..4].ToArray());
    }

    [Fact]
    public void A_page_that_fills_up_over_many_frames_keeps_its_size()
    {
        var text = Draw(Text("A", fontSize: 399), Color.White);
        text.Effect = TextEffect.Outline;
        Frames(1);
        var page = SceneWorld.DrawList.Runs[0].Texture;
        foreach (char letter in "BCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789")
        {
            text.Text = letter.ToString();
            Frames(1);
        }

        Assert.Same(page, SceneWorld.DrawList.Runs[0].Texture);
    }

    [Fact]
    public void Showing_an_unchanged_text_allocates_nothing()
    {
        var layout = Text("Reward 1,250\n[ffdd00]gold[-]");
        layout.Effect = TextEffect.Outline;
        Draw(layout, Color.White);
        Assert.Equal(0, SettledAllocation());
    }

    [Fact]
    public void A_role_follows_the_language_and_falls_back_to_the_systems_font()
    {
        var fonts = Run.Of<Fonts>();
        fonts.Set("kr", FontRole.Title, GameFonts.Korean);
        Assert.Same(fonts.System, fonts[FontRole.Title]);
        int version = fonts.Version;
        fonts.Language = "kr";
        Assert.NotEqual(version, fonts.Version);
        Assert.NotSame(fonts.System, fonts[FontRole.Title]);
        Assert.Same(fonts.System, fonts[FontRole.Number]);
    }

    [Fact]
    public void Packed_fonts_make_chains()
    {
        var packed = new ArchiveWriter();
        packed.Add("fonts/round.ttf", AssetKind.Font, GameFonts.File("baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf"));
        packed.Add("fonts/jua.ttf", AssetKind.Font, GameFonts.File("jua/400Regular/Jua_400Regular.ttf"));
        string path = Path.Combine(Directory.CreateTempSubdirectory().FullName, "fonts");
        packed.Save(path);
        using var archive = Archive.Open(path);
        SceneWorld.Assets.Open(archive);
        var fonts = Run.Of<Fonts>();

        Assert.Null(fonts.Load(SceneWorld.Assets, "missing", "jua"));
        var chain = fonts.Load(SceneWorld.Assets, "round", "missing", "jua")!;
        Assert.Equal(Width(GameFonts.Korean), Width(chain));
        fonts.Reserve = fonts.Load(SceneWorld.Assets, "jua");
        Assert.Equal(Width(GameFonts.Korean, "스"), Width(fonts.System, "스"));

        static float Width(Font font, string text = "A스") => new TextLayout { Font = font, Text = text, Overflow = Overflow.ResizeFreely }.Size.X;
    }

    private TextLayout Draw(TextLayout layout, Color color)
    {
        if (SceneWorld.Find<Camera>() is null)
            SceneWorld.AddRoot("camera").Add<Camera>();
        SceneWorld.Painter.AddSource(new Shown(layout, SceneWorld.AddRoot("text"), color));
        Frames(1);
        return layout;
    }

    private sealed class Shown(TextLayout layout, Node node, Color color) : IDrawSource, IDrawn
    {
        public void Collect(Painter painter) => painter.Add(this, 0, default);

        public void Draw(Canvas canvas) => layout.Draw(canvas, node.ToWorld, new(0.5f, 0.5f), color);
    }
}
