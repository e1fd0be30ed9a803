using Brambello.Engine.Tests.Widgets;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Touch;

/// <summary>A button opens a window with another button at the same place.</summary>
public sealed class DoubleClickTests : WidgetTest
{
    private readonly Button opener;
    private readonly Panel window;

    public DoubleClickTests()
    {
        opener = AddButton(AddPanel("screen", order: 0).Node, "opener", width: 400);
        window = AddPanel("window", order: 1);
        AddButton(window.Node, "answer");
        window.Node.Active = false;
        opener.Clicked.Add(_ => window.Node.Active = true);
    }

    [Theory]
    [InlineData(0.05, 0, "opener")]
    [InlineData(0.25, 10, "opener")]
    [InlineData(0.4, 0, "opener answer")]
    [InlineData(0.05, 150, "opener opener")]
    public void The_second_half_of_a_double_click_does_not_answer_what_the_first_has_opened(double pause, float distance, string clicked)
    {
        Tap(default);
        Seconds(pause);
        Tap(new(distance, 0));
        Assert.Equal(clicked.Split(' '), Steps);
    }

    [Fact]
    public void Nobody_who_reads_the_input_hears_of_it_either()
    {
        Tap(default);
        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(default));
        Frames(1);
        Assert.True(SceneWorld.Input.Pointers.IsEmpty);
    }

    [Fact]
    public void A_button_that_is_still_there_takes_every_click()
    {
        opener.Clicked.Clear();
        opener.Clicked.Add(_ => Steps.Add("more"));
        for (int i = 0; i < 5; i++)
            Tap(default);
        Assert.Equal(5, Steps.Count);
    }
}
