using Brambello.Engine.Touch;

namespace Brambello.Engine.Tests.Touch;

public sealed class InputQueueTests
{
    private readonly Input input = new();
    private readonly InputQueue queue;

    public InputQueueTests() => queue = new(input);

    [Fact]
    public void Clicks_within_one_frame_keep_their_number_places_and_buttons()
    {
        foreach (var (id, x) in ((int, int)[])[(Input.Mouse, 10), (Input.Mouse, 20), (Input.MouseRight, 30)])
        {
            queue.Move(new(x, 0));
            queue.Press(id, new(x, 0));
            queue.Release(id, new(x, 0));
        }

        Assert.Equal(["-1 down 10", "-1 up 10", "-1 down 20", "-1 up 20", "-2 down 30", "-2 up 30"], Frames());
    }

    [Fact]
    public void A_swipe_within_one_frame_is_a_press_a_drag_and_a_release()
    {
        queue.Press(Input.Mouse, new(10, 0));
        queue.Move(new(30, 0));
        queue.Move(new(50, 0));
        queue.Release(Input.Mouse, new(50, 0));

        Assert.Equal(["-1 down 10", "-1 held 50", "-1 up 50"], Frames());
    }

    [Fact]
    public void A_drag_that_is_let_go_ends_where_it_was_and_only_once()
    {
        queue.Press(Input.Mouse, new(10, 0));
        queue.Move(new(30, 0));
        queue.LetGo();
        queue.LetGo();

        Assert.Equal(["-1 down 10", "-1 held 30", "-1 up 30"], Frames());
    }

    [Fact]
    public void A_key_struck_twice_goes_down_in_two_frames_and_a_click_waits_for_the_text_before_it()
    {
        for (int i = 0; i < 2; i++)
        {
            queue.KeyDown(Key.Escape);
            queue.KeyUp(Key.Escape);
        }

        queue.Type("a");
        queue.Type("b");
        queue.Press(Input.Mouse, default);
        queue.Release(Input.Mouse, default);

        Assert.Equal(["Escape", "Escape, a, b", "-1 down 0", "-1 up 0"], Frames());
    }

    /// <summary>Describes the input of each frame, up to the first that has none.</summary>
    private List<string> Frames()
    {
        List<string> frames = [];
        for (queue.Deal(); input.Any; queue.Deal())
        {
            var pointers = input.Pointers.ToArray().Select(static p => $"{p.Id} {(p.WentDown ? "down" : p.WentUp ? "up" : "held")} {p.Position.X}");
            var strokes = input.Strokes.ToArray().Select(static stroke => stroke.Key == Key.None ? stroke.Text : stroke.Key.ToString());
            frames.Add(string.Join(", ", pointers.Concat(strokes)));
            input.EndFrame();
        }

        return frames;
    }
}
