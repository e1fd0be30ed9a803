using System.Numerics;
using Brambello.Desktop.Drawing;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using SDL;
using SkiaSharp;

namespace Brambello.Desktop.Tests;

public sealed class WindowTests
{
    private static readonly Vector4 whole = new(9);
    private static readonly Color blue = new(0, 0, 0.4f);

    [Fact]
    public void Every_look_has_its_colours() => InWindow((world, window) =>
    {
        var white = Plain("white", 255, 255, 255, 255);
        var brown = new Color(0.6f, 0.4f, 0.2f);
        world.DrawList.Background = blue;
        (Color Color, Look Look, Vector4 Inside, SKColor Expected)[] cases =
        [
            (brown, default, whole, new(153, 102, 51)),
            (brown.WithAlpha(0.5f), default, whole, new(77, 51, 77)),
            (brown, new(Tone.Grey), whole, new(111, 111, 111)),
            (brown, new(Tone.Bright), whole, new(255, 255, 153)),
            (brown, new(Glow: 255), whole, new(153, 102, 153)),
            (brown, default, new(9, 9, 0.5f, 9), new(77, 51, 77)),
            (brown, default, new(9, -1, 9, 9), new(0, 0, 102)),
            (Color.Black, new(Burn: 255), whole, new(255, 102, 13)),
        ];
        for (int i = 0; i < cases.Length; i++)
            Add(world.DrawList, white, new(0, 100 * i), cases[i].Color, cases[i].Look, cases[i].Inside);

        using var shot = Shoot(window);

        for (int i = 0; i < cases.Length; i++)
            AssertNear(cases[i].Expected, At(shot, 0, 100 * i), $"case {i}");
        AssertNear(new(0, 0, 102), At(shot, 200, 0), "background");
        Assert.Equal(1, window.DrawCalls);
    });

    [Fact]
    public void Beyond_the_budget_the_picture_that_was_drawn_longest_ago_is_freed_until_it_is_drawn_again() => MainThread.Run(() =>
    {
        const int TwoPictures = 8;
        using var native = new NativeWindow("Test", new(400, 400));
        using var uploads = new TextureUploads(native.GL) { Budget = TwoPictures };
        Texture first = Plain("first", 1, 2, 3, 4), second = Plain("second", 1, 2, 3, 4), shown = Plain("shown", 1, 2, 3, 4);
        (bool, bool, bool) After(int frames, Texture drawn)
        {
            for (int i = 0; i < frames; i++)
            {
                uploads.FreeUnused();
                uploads.Update(drawn);
            }

            return (TextureUploads.IsCurrent(first), TextureUploads.IsCurrent(second), TextureUploads.IsCurrent(shown));
        }

        After(frames: 1, first);
        After(frames: 1, second);
        Assert.Equal((true, true, true), After(frames: 2, shown));
        Assert.Equal((false, true, true), After(frames: 100, shown));
        Assert.Equal((true, false, true), After(frames: 1, first));
    });

    [Fact]
    public void Near_models_hide_far_ones_and_are_drawn_again_when_they_move() => InWindow((world, window) =>
    {
        var camera = world.AddRoot("camera").Add<Camera>();
        (camera.FieldOfView, camera.Background) = (90, blue);
        var near = Wall(Plain("red", 255, 0, 0, 255), 5);
        Wall(Plain("green", 0, 255, 0, 255), 8);
        Check(new(227, 0, 0));

        near.Position = new(0, 0, 9);
        Check(new(0, 227, 0));

        Node Wall(Texture texture, float distance)
        {
            static ModelVertex Corner(float x, float y) => new(new(x, y, 0), -Vector3.UnitZ, default);
            var node = world.AddRoot(texture.Name);
            (node.Layer, node.Position) = (Layers.World, new(0, 0, distance));
            var renderer = node.Add<ModelRenderer>();
            renderer.Model = new(texture.Name, texture, static () => new([Corner(-1, 0), Corner(1, 0), Corner(0, 1)], [0, 1, 2]));
            renderer.Surface = Surface.Ground;
            return node;
        }

        void Check(SKColor expected)
        {
            world.Frame(0.02);
            using var shot = Shoot(window);
            AssertNear(expected, At(shot, 0, 40), "models");
            AssertNear(new(0, 0, 102), At(shot, 0, -40), "below them");
        }
    });

    [Fact]
    public void Textures_stand_upright_and_follow_their_changes() => InWindow((world, window) =>
    {
        byte[] pixels = [255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255];
        var texture = new Texture("four", 2, 2, use => use(pixels)) { IsDynamic = true };
        Add(world.DrawList, texture, default, Color.White);
        Check(SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White);

        pixels.AsSpan().Fill(255);
        texture.Touch(1, 2);
        Check(SKColors.Red, SKColors.Lime, SKColors.White, SKColors.White);

        texture.Destroy();
        Check(SKColors.Black, SKColors.Black, SKColors.Black, SKColors.Black);
        Assert.Equal(0u, texture.Handle);

        void Check(SKColor topLeft, SKColor topRight, SKColor bottomLeft, SKColor bottomRight)
        {
            using var shot = Shoot(window);
            AssertNear(topLeft, At(shot, -35, 35), "top left");
            AssertNear(topRight, At(shot, 35, 35), "top right");
            AssertNear(bottomLeft, At(shot, -35, -35), "bottom left");
            AssertNear(bottomRight, At(shot, 35, -35), "bottom right");
        }
    });

    [Fact]
    public void Quads_keep_their_order_over_textures_and_however_many_there_are() => InWindow((world, window) =>
    {
        Texture red = Plain("red", 255, 0, 0, 255), green = Plain("green", 0, 255, 0, 255);
        for (int i = 0; i < 20_000; i++)
            Add(world.DrawList, red, default, Color.White);
        Add(world.DrawList, green, default, Color.White);
        Add(world.DrawList, red, new(50, 0), Color.White);

        using var shot = Shoot(window);

        AssertNear(SKColors.Lime, At(shot, -20, 0), "the later texture");
        AssertNear(SKColors.Red, At(shot, 20, 0), "the first texture again");
        Assert.Equal(4, window.DrawCalls);
    });

    [Fact]
    public void A_picture_that_stands_still_is_known_to_be_shown() => InWindow((world, window) =>
    {
        var white = Plain("white", 255, 255, 255, 255);
        Add(world.DrawList, white, default, Color.White);
        Assert.False(window.IsCurrent);
        window.Show();
        Assert.True(window.IsCurrent);
        white.Touch(0, 1);
        Assert.False(window.IsCurrent);
        window.Show();
        world.DrawList.Clear();
        Add(world.DrawList, white, new(1, 0), Color.White);
        Assert.False(window.IsCurrent);
    });

    [Fact]
    public void Two_fingers_zoom_by_how_far_they_spread() => InWindow((world, window) =>
    {
        Push(new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true } });
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, id: 1, y: 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, id: 2, y: 0.6f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, id: 2, y: 0.7f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, id: 1, y: 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, id: 2, y: 0.9f);
        window.ReadInput();
        Assert.Equal(2, world.Input.Pinch, 0.001f);

        static void Finger(SDL_EventType type, int id, float y) =>
            Push(new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)id, y = y, windowID = (SDL_WindowID)1 } });
    });

    [Fact]
    public void Clicks_and_keys_between_two_polls_all_arrive() => InWindow((world, window) =>
    {
        foreach (var button in (SDLButton[])[SDLButton.SDL_BUTTON_LEFT, SDLButton.SDL_BUTTON_LEFT, SDLButton.SDL_BUTTON_RIGHT])
        {
            Push(new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)button, down = true } });
            Push(new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button = (byte)button } });
        }

        foreach (var key in (SDL_Keycode[])[SDL_Keycode.SDLK_Z, SDL_Keycode.SDLK_F12, SDL_Keycode.SDLK_KP_ENTER])
        {
            Push(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, down = true } });
            Push(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_UP, key = key } });
        }

        List<int> clicks = [];
        List<Key> keys = [];
        for (int frame = 0; frame < 10; frame++)
        {
            window.ReadInput();
            clicks.AddRange(world.Input.Pointers.ToArray().Where(static pointer => pointer.WentUp).Select(static pointer => pointer.Id));
            keys.AddRange(world.Input.Strokes.ToArray().Select(static stroke => stroke.Key));
            world.Frame(0.02);
        }

        Assert.Equal([Input.Mouse, Input.Mouse, Input.MouseRight], clicks);
        Assert.Equal([Key.Z, Key.F12, Key.Enter], keys);
    });

    [Theory]
    [InlineData(false, 33 / 120f, 33 / 120f)]
    [InlineData(false, 0.2252f, 1.126f)]
    [InlineData(false, 0.4252f, 1.126f, 1f)]
    [InlineData(true, -1, -6554 / 65536f)]
    [InlineData(true, 0.12f, 0.1f, 0.5f)]
    public void A_trackpad_scrolls_more_slowly_than_a_wheel(bool isOnMac, float steps, params float[] reported)
    {
        var input = new Input();
        var queue = new InputQueue(input);
        var mouse = new Mouse(window: null!, queue) { IsOnMac = isOnMac };
        foreach (float y in reported)
            mouse.Report(new SDL_MouseWheelEvent { y = y });
        queue.Deal();
        Assert.Equal(steps, input.Wheel, 0.0001f);
    }

    [Fact]
    public void The_wheel_turns_the_way_of_the_mouse() => InWindow((world, window) =>
    {
        Push(new() { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = 1 } });
        window.ReadInput();
        Assert.Equal(1, world.Input.Wheel);
    });

    [Fact]
    public void The_support_can_learn_the_name_of_the_graphics_card() =>
        InWindow(static (_, _) => Assert.NotEqual("", PlatformServices.Instance.Device.GraphicsName));

    private static unsafe void Push(SDL_Event report) => SDL3.SDL_PushEvent(&report);

    private static void InWindow(Action<SceneWorld, GameWindow> test) => MainThread.Run(() =>
    {
        using var run = new Run().Enter();
        var world = new SceneWorld();
        using var window = new GameWindow(world, "Test");
        test(world, window);
    });

    private static Texture Plain(string name, params byte[] pixel) => new(name, 1, 1, use => use(pixel));

    /// <summary>A square of 90 units around a point.</summary>
    private static void Add(DrawList picture, Texture texture, Vector2 middle, Color color, Look look = default, Vector4? inside = null)
    {
        ReadOnlySpan<Vector2> corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        var quad = picture.Add(texture, 1);
        for (int i = 0; i < 4; i++)
            quad[i] = new()
            {
                Position = middle + (corners[i] - new Vector2(0.5f)) * 90,
                Uv = new(corners[i].X, 1 - corners[i].Y),
                Color = color.Packed,
                Burn = look.Burn,
                Tone = (byte)look.Tone,
                Glow = look.Glow,
                Inside = inside ?? whole,
            };
    }

    private static SKBitmap Shoot(GameWindow window)
    {
        string file = Path.GetTempFileName();
        try
        {
            window.Save(file);
            return SKBitmap.Decode(file);
        }
        finally
        {
            File.Delete(file);
        }
    }

    private static SKColor At(SKBitmap shot, int x, int y) => shot.GetPixel(shot.Width / 2 + x, shot.Height / 2 - y);

    private static void AssertNear(SKColor expected, SKColor actual, string where)
    {
        int off = Math.Max(Math.Abs(expected.Red - actual.Red), Math.Max(Math.Abs(expected.Green - actual.Green), Math.Abs(expected.Blue - actual.Blue)));
        Assert.True(off <= 2, $"{where}: {actual} instead of {expected}");
    }
}
