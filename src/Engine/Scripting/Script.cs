using System.Globalization;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Scripting;

/// <summary>What stops a script: a mistake in it, or a game that does not do what it waits for.</summary>
public sealed class ScriptException(int line, string message) : Exception($"line {line}: {message}")
{
    public int Line { get; } = line;
}

/// <summary>
/// Reads scripts: plain text with one step a line. Empty lines and whatever follows a "#" between spaces or at the start are left out.
/// </summary>
public static class Script
{
    private const double DefaultLimit = 10;

    private static readonly string[] usages =
    [
        "wait SECONDS", "until NAME [SECONDS]", "gone NAME [SECONDS]", "tap PLACE", "drag PLACE PLACE", "key [control+]KEY",
        "type TEXT", "wheel STEPS [PLACE]", "shot FILE.png", "log TEXT",
    ];

    public static IReadOnlyList<Step> Parse(string text, params IReadOnlyList<ScriptCommand> commands)
    {
        var steps = new List<Step>();
        int number = 0;
        foreach (var line in text.EnumerateLines())
        {
            number++;
            string step = $" {line} ".Split(" # ")[0].Trim();
            if (step.Length > 0 && step[0] != '#')
                steps.Add(ParseStep(step, number, commands) with { Line = number });
        }

        return steps;
    }

    private static Step ParseStep(string text, int line, IReadOnlyList<ScriptCommand> commands)
    {
        string[] words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return words switch
        {
            ["wait", var seconds] => new Step.Wait(Seconds(seconds)),
            ["until", var name] => new Step.Until(name, Shown: true, DefaultLimit),
            ["until", var name, var limit] => new Step.Until(name, Shown: true, Seconds(limit)),
            ["gone", var name] => new Step.Until(name, Shown: false, DefaultLimit),
            ["gone", var name, var limit] => new Step.Until(name, Shown: false, Seconds(limit)),
            ["tap", var at] => new Step.Tap(Place(at)),
            ["drag", var from, var to] => new Step.Drag(Place(from), Place(to)),
            ["key", var keys] when keys.Split('+') is [var held, var key] => new Step.Press(KeyNamed(key), KeyNamed(held)),
            ["key", var key] => new Step.Press(KeyNamed(key)),
            ["type", _, ..] => new Step.Type(text[4..].Trim()),
            ["wheel", var steps] when Number(steps) is { } turn => new Step.Wheel((float)turn, At: null),
            ["wheel", var steps, var at] when Number(steps) is { } turn => new Step.Wheel((float)turn, Place(at)),
            ["shot", var file] => new Step.Shot(file),
            ["log", ..] => new Step.Say(text[3..].Trim()),
            _ when commands.FirstOrDefault(known => known.Matches(words)) is { } command => new Step.Command(command, words.ElementAtOrDefault(1) ?? ""),
            _ => throw Unknown(words[0], [.. usages, .. commands.Select(static command => command.Usage)]),
        };

        double Seconds(string word) => Number(word) is { } seconds and >= 0
            ? seconds
            : throw new ScriptException(line, $"\"{word}\" is no number of seconds.");

        Key KeyNamed(string word) => Enum.TryParse<Key>(word, ignoreCase: true, out var key) && Enum.IsDefined(key) && key != Key.None && !char.IsDigit(word[0])
            ? key
            : throw new ScriptException(line, $"There is no key \"{word}\"; there are {string.Join(", ", Enum.GetNames<Key>().Skip(1))}.");

        ScriptException Unknown(string verb, string[] known) => known.FirstOrDefault(u => u.Split(' ')[0] == verb) is { } usage
            ? new(line, $"\"{text}\" should read: {usage}")
            : new(line, $"There is no step \"{verb}\"; there are: {string.Join("; ", known)}");
    }

    private static Spot Place(string word) =>
        word.Split(',') is [var x, var y] && Number(x) is { } left && Number(y) is { } top ? new(Name: null, new((float)left, (float)top)) : new(word);

    private static double? Number(string word) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && double.IsFinite(number) ? number : null;
}
