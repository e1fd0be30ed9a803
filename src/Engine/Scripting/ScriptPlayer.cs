using System.Diagnostics;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Scripting;

/// <summary>
/// Plays a script on a world as a player's hand would. The host plays one frame of <see cref="Frame"/> seconds
/// for each turn of <see cref="Play"/>, however long that takes.
/// </summary>
public sealed class ScriptPlayer(SceneWorld world)
{
    public const double Frame = 1 / 60.0;

    private const int TapFrames = 4;
    private const float DragUnitsPerFrame = 30;

    /// <summary>Writes a screenshot of the present frame to a file.</summary>
    public required Action<string> Shoot { get; init; }

    public required Action<string> Say { get; init; }

    /// <summary>Hands in the input for one frame with each turn. Throws a <see cref="ScriptException"/> when a step can't be done.</summary>
    public IEnumerable<Step> Play(IEnumerable<Step> script)
    {
        yield return new Step.Wait(0);
        foreach (var step in script)
            foreach (bool _ in Play(step))
                yield return step;
    }

    private IEnumerable<bool> Play(Step step)
    {
        switch (step)
        {
            case Step.Wait wait: return Frames((int)Math.Round(wait.Seconds / Frame));
            case Step.Until until: return WaitFor(until);
            case Step.Tap tap: return Tap(Find(tap.At, step));
            case Step.Drag drag: return Drag(Find(drag.From, step), Find(drag.To, step, covered: true));
            case Step.Press press: return Press(press);
            case Step.Type type: return Type(type);
            case Step.Wheel wheel: return Wheel(wheel);
            case Step.Command command: return Expand(command).SelectMany(Play);
            case Step.Shot shot: Shoot(shot.File); break;
            case Step.Say say: Say(say.Text); break;
        }

        return [];
    }

    private static IEnumerable<Step> Expand(Step.Command command)
    {
        using var steps = command.Kind.Play(command.Argument).GetEnumerator();
        while (true)
        {
            try
            {
                if (!steps.MoveNext())
                    yield break;
            }
            catch (ArgumentException e)
            {
                throw new ScriptException(command.Line, e.Message);
            }

            yield return steps.Current with { Line = command.Line };
        }
    }

    private static IEnumerable<bool> Frames(int count) => Enumerable.Repeat(true, count);

    private IEnumerable<bool> WaitFor(Step.Until until)
    {
        double end = world.Clock.RealNow + until.Limit;
        var watch = Stopwatch.StartNew();
        while (world.Find(until.Name) is not null != until.Shown)
        {
            if (world.Clock.RealNow >= end)
            {
                // Files and servers keep their own pace: they get the same time by the clock on the wall.
                if (watch.Elapsed.TotalSeconds >= until.Limit)
                    throw new ScriptException(until.Line, $"\"{until.Name}\" was {(until.Shown ? "not shown" : "still shown")} after {until.Limit} s.");
                Thread.Sleep(1);
            }

            yield return true;
        }
    }

    private IEnumerable<bool> Tap(Vector2 at)
    {
        world.Input.Press(Input.Mouse, at);
        foreach (bool frame in Frames(TapFrames))
            yield return frame;
        world.Input.Release(Input.Mouse, at);
        yield return true;
    }

    private IEnumerable<bool> Drag(Vector2 from, Vector2 to)
    {
        int frames = Math.Clamp((int)(Vector2.Distance(from, to) / world.Screen.Scale / DragUnitsPerFrame), 8, 40);
        world.Input.Press(Input.Mouse, from);
        yield return true;
        for (int i = 1; i <= frames; i++)
        {
            world.Input.Move(Input.Mouse, Vector2.Lerp(from, to, (float)i / frames));
            yield return true;
        }

        world.Input.Release(Input.Mouse, to);
        yield return true;
    }

    private IEnumerable<bool> Press(Step.Press press)
    {
        if (press.Held != Key.None)
            world.Input.KeyDown(press.Held);
        world.Input.KeyDown(press.Key);
        yield return true;
        world.Input.KeyUp(press.Key);
        world.Input.KeyUp(press.Held);
        yield return true;
    }

    private IEnumerable<bool> Type(Step.Type type)
    {
        if (world.Input.Focus is null)
            throw new ScriptException(type.Line, "No field takes the text: tap one first.");

        foreach (var rune in type.Text.EnumerateRunes())
        {
            world.Input.Type(rune.ToString());
            yield return true;
        }
    }

    private IEnumerable<bool> Wheel(Step.Wheel wheel)
    {
        if (wheel.At is { } at)
            world.Input.Move(Input.Mouse, Find(at, wheel, covered: true));
        world.Input.Scroll(wheel.Steps);
        yield return true;
    }

    /// <summary>The window pixel of a place. A touch has to reach the object there, unless it may be covered.</summary>
    private Vector2 Find(Spot spot, Step step, bool covered = false)
    {
        var design = new Vector2(Screen.DesignWidth, Screen.DesignHeight);
        if (spot.Name is null)
            return world.Screen.ToPixels((spot.Point - design / 2) * new Vector2(1, -1));

        var node = world.Find(spot.Name) ?? throw new ScriptException(step.Line, $"\"{spot.Name}\" is missing or hidden.");
        var camera = world.Painter.CameraOf(node) ?? throw new ScriptException(step.Line, $"No camera shows \"{spot.Name}\".");
        var point = camera.ToScreenPoint(Middle(node));
        var edge = world.Screen.Visible / 2;
        if (Math.Abs(point.X) >= edge.X || Math.Abs(point.Y) >= edge.Y)
            throw new ScriptException(step.Line, $"\"{spot.Name}\" is off the screen.");

        if (!covered)
            CheckReach(node, world.Touches.Find(point), step);
        return world.Screen.ToPixels(point);
    }

    private static void CheckReach(Node node, Node? touched, Step step)
    {
        if (touched is null && node.Get<TouchArea>() is { Running: true })
            throw new ScriptException(step.Line, $"\"{node.Name}\" is scrolled out of sight.");
        if (touched is not null && !touched.IsBelow(node) && !node.IsBelow(touched))
            throw new ScriptException(step.Line, $"\"{node.Name}\" is covered by \"{touched}\".");
    }

    private static Vector3 Middle(Node node) => node.Get<TouchArea>() is { FollowsWidget: false } area
        ? node.ToWorldPoint(new(area.Centre, 0))
        : node.Get<Widget>()?.WorldCorners.Centre ?? node.Position;
}
