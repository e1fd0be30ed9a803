using System.Numerics;
using System.Xml;
using Brambello.Engine.Drawing;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Animation;

/// <summary>
/// Reads an <c>&lt;animator&gt;</c>. Every fault is reported with its line; then there is no animator.
/// <code>
/// &lt;animator name="piece"&gt;                       time="unscaled" for windows, blend="0.4" for soft changes of state
///   &lt;state name="Idle" loop="true" seconds="2" scale="1>1.03>1 sineInOut"/&gt;
///   &lt;state name="Hit" on="Damage Direction=2" from="Idle" then="Idle" seconds="0.2" target="body" x="0>8>0" events="0.1 PlayEffect(1)"&gt;
///     &lt;part target="shadow" alpha="1>0.5"/&gt;       more that moves in the same clip
///   &lt;/state&gt;
///   &lt;when show="true" seconds="0.25" alpha="0>1" end="OnShown"/&gt;     short for a state that one value leads to
/// &lt;/animator&gt;
/// </code>
/// </summary>
public sealed class AnimatorReader
{
    private static readonly Dictionary<string, ChannelKind> kinds = Enum.GetValues<ChannelKind>().ToDictionary(static k => k.ToString().ToLowerInvariant());

    private static readonly string[] settings = ["name", "from", "then", "loop", "seconds", "target", "events", "end"];

    /// <summary>The events of a shorter loop would flood a frame.</summary>
    private const double ShortestLoop = 0.01;

    private readonly Action<int, string> report;
    private readonly List<AnimatorState> states = [];
    private readonly List<Element> elements = [];
    private readonly List<Parameter> parameters = [];
    private readonly List<Channel> channels = [];
    private bool failed;

    private AnimatorReader(Action<int, string> report) => this.report = report;

    public static AnimatorAsset? Read(string xml, Action<int, string> report)
    {
        try
        {
            return new AnimatorReader(report).ReadAnimator(Element.Read(file: "", xml));
        }
        catch (XmlException e)
        {
            report(e.LineNumber, e.Message);
            return null;
        }
    }

    private AnimatorAsset? ReadAnimator(Element animator)
    {
        if (animator.Kind != "animator")
            Fail(animator, $"<{animator.Kind}> is no animator.");
        foreach (var (name, value, _) in animator.Attributes)
            if (name is not ("name" or "blend") && (name, value) is not ("time", "unscaled" or "game"))
                Fail(animator, $"An animator has no {name}=\"{value}\".");

        if (animator.Children is [{ Kind: "when" }, ..])
            Add(animator, new() { Name = "" });
        foreach (var child in animator.Children)
        {
            if (child.Kind is "state" or "when")
                Add(child, ReadState(child));
            else
                Fail(child, $"An animator has no <{child.Kind}>.");
        }

        double blend = animator["blend"] is { } length ? ReadSeconds(animator, length) : 0;
        if (states.Count == 0)
            Fail(animator, "The animator has no state.");
        for (int i = 0; i < states.Count; i++)
            Link(elements[i], states[i]);

        return failed ? null : new()
        {
            Name = animator["name"] ?? "",
            Unscaled = animator["time"] == "unscaled",
            Blend = blend,
            States = states,
            Parameters = parameters,
            Channels = [.. channels],
        };
    }

    private void Add(Element element, AnimatorState state)
    {
        if (state.Name != "" && states.Exists(s => s.Name == state.Name))
            Fail(element, $"There are two states \"{state.Name}\".");
        states.Add(state);
        elements.Add(element);
    }

    private AnimatorState ReadState(Element element)
    {
        string conditions = ReadConditions(element);
        double seconds = element["seconds"] is { } length ? ReadSeconds(element, length) : 0;

        var state = new AnimatorState
        {
            Name = element["name"] ?? conditions,
            Seconds = seconds,
            Loop = element["loop"] == "true",
            On = [.. conditions.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => ReadCondition(element, c))],
            Tracks = [.. ReadTracks(element), .. element.Children.SelectMany(ReadPart)],
            Events = [.. ReadEvents(element, seconds).OrderBy(static e => e.At)],
        };

        if (element["loop"] is not (null or "true" or "false"))
            Fail(element, $"A state can't loop \"{element["loop"]}\".");
        if (state.Name == "" && element.Kind == "state")
            Fail(element, "The state has no name.");
        if (state.Loop && seconds < ShortestLoop)
            Fail(element, $"A loop lasts at least {ShortestLoop} seconds.");

        return state;
    }

    /// <summary>A state writes its conditions as "on"; in a "when" the one attribute that is no setting names the parameter.</summary>
    private string ReadConditions(Element element)
    {
        var others = element.Attributes.Where(static a => !settings.Contains(a.Name) && !kinds.ContainsKey(a.Name)).ToList();
        if (element.Kind == "when")
        {
            if (others is [var only])
                return $"{only.Name}={only.Text}";
            Fail(element, $"A <when> names one parameter, not {(others.Count == 0 ? "none" : string.Join(", ", others.Select(static a => a.Name)))}.");
            return "";
        }

        foreach (var (name, _, _) in others)
            if (name != "on")
                Fail(element, $"A state has no {name}.");
        return element["on"] ?? "";
    }

    private double ReadSeconds(Element element, string text)
    {
        if (Read<double>(text) is { } seconds and >= 0 and < 1e6)
            return seconds;
        Fail(element, $"\"{text}\" is no time in seconds.");
        return 0;
    }

    private Condition ReadCondition(Element element, string text)
    {
        int equals = text.IndexOf('=');
        string name = equals < 0 ? text : text[..equals], wanted = text[(equals + 1)..];
        (var kind, float? value) = wanted switch
        {
            _ when equals < 0 => (ParameterKind.Trigger, 1),
            "true" => (ParameterKind.Bool, 1),
            "false" => (ParameterKind.Bool, 0),
            _ => (wanted.Contains('.') ? ParameterKind.Float : ParameterKind.Int, Read<float>(wanted)),
        };
        if (value is null)
            Fail(element, $"\"{text}\" is no condition.");

        int i = parameters.FindIndex(p => p.Name == name);
        if (i < 0)
        {
            i = parameters.Count;
            parameters.Add(new(name, kind));
        }
        else if (parameters[i].Kind != kind)
        {
            Fail(element, $"{name} is used as {parameters[i].Kind} and as {kind}.");
        }

        return new(i, value ?? 0);
    }

    private IEnumerable<Track> ReadPart(Element part)
    {
        if (part.Kind != "part")
            Fail(part, $"A state has no <{part.Kind}>.");
        foreach (var (name, _, _) in part.Attributes)
            if (name != "target" && !kinds.ContainsKey(name))
                Fail(part, $"A part has no {name}.");
        return ReadTracks(part);
    }

    private IEnumerable<Track> ReadTracks(Element element)
    {
        string? target = element["target"];
        foreach (var (name, value, _) in element.Attributes)
        {
            if (!kinds.TryGetValue(name, out var kind))
                continue;

            string? field = null;
            string text = value.Trim();
            if (kind == ChannelKind.Field)
                (field, text) = Cut(text);
            if (kind == ChannelKind.Active && target is null)
                Fail(element, "Only another object can be switched: name it as target.");

            (string values, string easing) = Cut(text);
            var keys = new List<Vector4>();
            foreach (string key in values.Split('>'))
            {
                if (ReadKey(kind, key) is { } read)
                    keys.Add(read);
                else
                    Fail(element, $"\"{key}\" is no value for {name}.");
            }

            var curve = Curve.Linear;
            if (easing != "" && !Curve.TryParse(easing, out curve))
                Fail(element, $"\"{easing}\" is no easing.");

            var channel = new Channel(target, kind, field);
            if (!channels.Contains(channel))
                channels.Add(channel);
            yield return new(channels.IndexOf(channel), [.. keys], curve ?? Curve.Linear);
        }
    }

    private static Vector4? ReadKey(ChannelKind kind, string text)
    {
        switch (kind)
        {
            case ChannelKind.Color:
                return Read<Color>(text) is { } color ? new(color.R, color.G, color.B, color.A) : null;
            case ChannelKind.Active:
                return Read<bool>(text) is { } flag ? new(flag ? 1 : 0) : null;
            case ChannelKind.Position or ChannelKind.Scale when text.Contains(','):
                if (Read<Vector3>(text) is not { } vector)
                    return null;

                return new(kind == ChannelKind.Scale && text.Count(',') == 1 ? vector with { Z = 1 } : vector, 0);
            case ChannelKind.Position:
                return null;
            default:
                return Read<float>(text) is { } number ? new(number) : null;
        }
    }

    private IEnumerable<ClipEvent> ReadEvents(Element element, double seconds)
    {
        foreach (string entry in (element["events"] ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            (string time, string call) = Cut(entry);
            double at = ReadSeconds(element, time);
            if (call == "")
                Fail(element, $"\"{entry}\" is no event: write a time and an operation.");
            else if (at > seconds)
                Fail(element, $"The event \"{entry}\" comes after the clip's end.");
            else
                yield return ReadEvent(element, at, call);
        }

        if (element["end"] is { } end)
            yield return ReadEvent(element, seconds, end);
    }

    private ClipEvent ReadEvent(Element element, double at, string call)
    {
        int open = call.IndexOf('(');
        if (open < 0)
            return new(at, call, Argument: null);

        if (call[^1] != ')')
            Fail(element, $"\"{call}\" lacks its closing bracket.");
        string argument = call[(open + 1)..].TrimEnd(')').Trim();
        return new(at, call[..open].Trim(), argument == "" ? null : argument);
    }

    /// <summary>Finds the states that a state names.</summary>
    private void Link(Element element, AnimatorState state)
    {
        state.From = [.. (element["from"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(Find)];
        if (element["then"] is not { } then)
            return;

        state.Then = Find(then);
        if (state.Loop || state.Seconds == 0)
            Fail(element, "Only a clip that ends can lead on to another state.");

        int Find(string name)
        {
            int i = states.FindIndex(s => s.Name == name);
            if (i < 0)
                Fail(element, $"There is no state \"{name}\".");
            return i;
        }
    }

    private static T? Read<T>(string text) where T : struct => ValueReader.TryRead(typeof(T), text, out object? value) ? (T)value! : null;

    private static (string First, string Others) Cut(string text)
    {
        int space = text.IndexOf(' ');
        return space < 0 ? (text, "") : (text[..space], text[(space + 1)..].Trim());
    }

    private void Fail(Element element, string message)
    {
        failed = true;
        report(element.Place.Line, message);
    }
}
