using System.Numerics;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Touch;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Widgets;

/// <summary>Inputs, toggle groups and the other widgets of forms, worked by script.</summary>
public sealed class FormTests : WidgetTest
{
    private Node Build(string xml)
    {
        var form = SceneWorld.Builder.Build(SceneWorld.Templates.Read("form", $"<panel>{xml}</panel>")!);
        Frames(1);
        return form;
    }

    private void Play(string script)
    {
        var player = new ScriptPlayer(SceneWorld) { Shoot = _ => { }, Say = _ => { } };
        foreach (var _ in player.Play(Script.Parse(script.Replace(';', '\n'))))
            Frames(1);
    }

    [Theory]
    [InlineData("type 가b😀; key backspace; key left; type x", "가xb")]
    [InlineData("type abc; key home; key delete; key end; type d", "bcd")]
    [InlineData("type a😀b; key home; key right; key delete; type c", "acb")]
    [InlineData("type abcde😀f", "abcdef")]
    [InlineData("type 12; key left; key control+v", "1cute2")]
    [InlineData("type a; tap 10,10; key backspace", "a")]
    [InlineData("type a; key enter; key backspace", "a")]
    public void An_input_is_edited_at_its_caret_while_it_has_the_focus(string script, string value)
    {
        PlatformServices.Instance.Clipboard.Text = "cu\r\nte cow";
        var input = Build("""<input name="field" size="400,80" limit="6"/>""").GetBelow<TextInput>()!;
        Play($"tap field; {script}");
        Assert.Equal((value, value), (input.Value, input.ValueLabel!.Text));
    }

    [Fact]
    public void An_input_tells_changes_but_not_those_of_its_listener()
    {
        var input = Build("""<input name="field" size="400,80" placeholder="name"/>""").GetBelow<TextInput>()!;
        input.Changed.Add(changed =>
        {
            Steps.Add(changed.Value);
            changed.Value = changed.Value.ToUpperInvariant();
        });
        input.Submitted.Add(submitted => Steps.Add($"sent {submitted.Value}"));
        Assert.True(input.Placeholder!.Node.Active);

        input.Value = "a";
        input.Value = "A";
        Play("tap field; key home; type bc; key enter");
        Assert.Equal(["a", "bA", "BcA", "sent BCA"], Steps);
        Assert.False(input.Placeholder.Node.Active);
    }

    [Fact]
    public void A_slow_frame_brings_a_whole_click_and_several_keys_in_their_order()
    {
        var form = Build("""<button name="edit" size="80,80" at="0,200"/><input size="400,80"/>""");
        var (field, input) = (form.GetBelow<TextInput>()!, SceneWorld.Input);
        form.GetBelow<Button>()!.Clicked.Add(_ => field.HasFocus = true);
        input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 200)));
        input.Release(Input.Mouse, input.Position);
        Frames(1);

        input.Type("abc");
        foreach (var key in (Key[])[Key.Left, Key.Left, Key.Backspace])
            input.KeyDown(key);
        input.Type("x");
        Frames(1);
        Assert.Equal("xbc", field.Value);
    }

    [Theory]
    [InlineData("tap 10,10")]
    [InlineData("tap other")]
    [InlineData("key enter")]
    public void Letters_that_an_input_method_has_not_finished_show_at_the_caret_and_stay_when_the_player_goes_on(string step)
    {
        var fields = Build("""<input name="field" size="400,80"/><input name="other" size="400,80" at="0,200"/>""").GetAllBelow<TextInput>();
        Play("tap field; type 안!; key left");
        SceneWorld.Input.Compose("녀");
        SceneWorld.Input.Compose("녕");
        Frames(1);
        Assert.Equal(("안!", "안녕!"), (fields[0].Value, fields[0].ValueLabel!.Text));

        Play(step);
        Assert.Equal(("안녕!", "안녕!", ""), (fields[0].Value, fields[0].ValueLabel!.Text, fields[1].ValueLabel!.Text));
    }

    [Fact]
    public void Unfinished_letters_are_typed_when_the_window_loses_the_focus_and_those_begun_after_enter_are_not_sent()
    {
        var field = Build("""<input name="field" size="400,80"/>""").GetBelow<TextInput>()!;
        field.Submitted.Add(sent =>
        {
            Steps.Add(sent.Value);
            (sent.Value, sent.HasFocus) = ("", true);
        });
        var queue = new InputQueue(SceneWorld.Input);
        Play("tap field");
        queue.Compose("안");
        queue.LetGo();
        queue.Type("녕");
        queue.KeyDown(Key.Enter);
        queue.Compose("ㄱ");
        queue.Deal();
        Frames(1);
        Assert.Equal(["안녕"], Steps);
        Assert.Equal("ㄱ", field.ValueLabel!.Text);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on()
    {
        var toggles = Build("""
            <toggle name="a" group="1" value="true" size="80,80"/>
            <toggle name="b" group="1" size="80,80" at="100,0"/>
            <toggle name="c" group="2" value="true" size="80,80" at="200,0"/>
            """).GetAllBelow<Toggle>();
        foreach (var toggle in toggles)
            toggle.Changed.Add(_ => Steps.Add($"{Toggle.Current!.Node.Name} {Toggle.Current.Value}"));

        Play("tap a; tap b; tap b");
        Assert.Equal(["a False", "b True"], Steps);
        Assert.Same(toggles[1], toggles[0].ActiveOfGroup);
        toggles[0].ClearGroup();
        Assert.Equal([false, false, true], toggles.Select(static toggle => toggle.Value));
    }

    [Fact]
    public void A_grid_leaves_no_cell_for_what_is_hidden()
    {
        var form = Build("""<grid cell="100,50" columns="2" align="top"><group name="a"/><group hidden="true"/><group name="b"/><group name="c"/></grid>""");
        Assert.Equal([new(-50, 0, 0), new(50, 0, 0), new Vector3(-50, -50, 0)], "abc".Select(name => form.Find($"grid/{name}")!.LocalPosition));
    }

    [Fact]
    public void An_endless_strip_fills_the_view_after_a_move_of_many_lengths()
    {
        var form = Build("""
            <scroll size="100,200"><group name="strip"><WrapContent ItemSize="100"/><group name="a"/><group name="b"/><group name="c"/></group></scroll>
            """);
        form.GetBelow<ScrollView>()!.MoveContent(new(0, -2500));
        Frames(1);
        Assert.Equal([-100f, 100, 0], "abc".Select(name => form.Find($"scroll/strip/{name}")!.Position.Y));
    }

    [Fact]
    public void The_wheel_scrolls_what_it_is_over()
    {
        var view = Build("""<scroll size="200,200"><group name="page" size="200,2000" block="true"/></scroll>""").GetBelow<ScrollView>()!;
        Play("wheel -2 page; wait 1");
        Assert.True(view.Node.LocalPosition.Y > 100);
    }

    [Fact]
    public void A_link_is_found_under_the_finger()
    {
        var label = Build("""<label links="true" block="true" text="Read [url=https://a.example/x]this[/url] now"/>""").GetBelow<Label>()!;
        Assert.Equal("Read this now".Length, label.LetterCount);
        Tap(label.PlaceOf(label.Text.IndexOf("is[", StringComparison.Ordinal)));
        Assert.Equal("https://a.example/x", label.TouchedLink);
        Tap(label.PlaceOf(2));
        Assert.Null(label.TouchedLink);
    }

    [Fact]
    public void A_typewriter_counts_letters_and_not_marks()
    {
        var label = Build("""<label text="[ff0000]abcde[-]fghij"><Typewriter LettersPerSecond="10"/></label>""").GetBelow<Label>()!;
        var writer = label.Get<Typewriter>()!;
        writer.Finished.Add(_ => Steps.Add("always"));
        writer.FinishedOnce = () => Steps.Add("once");

        writer.Restart();
        Frames(33);
        Assert.Equal((5, true), (label.ShownLetters, writer.IsTyping));
        Frames(30);
        writer.Finish();
        writer.Restart();
        writer.Finish();
        Assert.Equal(["once", "always", "always"], Steps);
        Assert.True(label.ShownLetters >= label.LetterCount);
    }

    [Fact]
    public void A_rotation_takes_the_long_way()
    {
        var wheel = SceneWorld.AddRoot("wheel");
        RotationTween.Begin(wheel, duration: 1, to: -900);
        Frames(30);
        Assert.Equal(-1, Vector3.Transform(Vector3.UnitX, wheel.Rotation).Y, 2);
    }

    [Theory]
    [InlineData("https://a.example/a b?c=\"d\"", "https://a.example/a%20b?c=%22d%22")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/pages/terms", null)]
    [InlineData("--help", null)]
    public void Only_web_addresses_are_opened(string address, string? opened)
    {
        var browser = PlatformServices.Instance.Browser;
        Assert.Equal(opened is not null, browser.Open(address));
        Assert.Equal(opened, browser.Opened.SingleOrDefault());
    }
}
