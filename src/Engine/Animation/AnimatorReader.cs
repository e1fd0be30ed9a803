using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Brambello.Engine.Drawing;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Animation;

/// <summary>
/// Reads an <c>&lt;animator&gt;</c>. Every fault is reported with its line; then there is no animator.
/// <code>
/// &lt;animator name="piece"&gt;                       time="unscaled" for windows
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

    private static readonly string[] settings = ["name", "on", "from", "then", "loop", "seconds", "target", "events", "end"];

    private readonly Action<int, string> report;
    private readonly List<AnimatorState> states = [];
    private readonly List<XElement> elements = [];
    private readonly List<Parameter> parameters = [];
    private readonly List<Channel> channels = [];
    private bool failed;

    private AnimatorReader(Action<int, string> report) => this.report = report;

    public static AnimatorAsset? Read(string text, Action<int, string> report)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text));
            return Read(XElement.Load(reader, LoadOptions.SetLineInfo), report);
        }
        catch (XmlException e)
        {
            report(e.LineNumber, e.Message);
            return null;
        }
    }

    public static AnimatorAsset? Read(XElement element, Action<int, string> report) => new AnimatorReader(report).ReadAnimator(element);

    private AnimatorAsset? ReadAnimator(XElement animator)
    {
        if (animator.Name.LocalName != "animator") Fail(animator, $"<{animator.Name.LocalName}> is no animator.");
        foreach (var attribute in animator.Attributes())
            if (attribute is not { Name.LocalName: "name" } and not { Name.LocalName: "time", Value: "unscaled" or "game" })
                Fail(attribute, $"An animator has no {attribute}.");

        if (animator.Elements().FirstOrDefault()?.Name.LocalName == "when") Add(animator, new AnimatorState { Name = "" });
        foreach (var element in animator.Elements())
        {
            if (element.Name.LocalName is "state" or "when") Add(element, ReadState(element));
            else Fail(element, $"An animator has no <{element.Name.LocalName}>.");
        }
        if (states.Count == 0) Fail(animator, "The animator has no state.");
        for (int i = 0; i < states.Count; i++) Link(elements[i], states[i]);

        return failed ? null : new()
        {
            Name = (string?)animator.Attribute("name") ?? "",
            Unscaled = (string?)animator.Attribute("time") == "unscaled",
            States = states,
            Parameters = parameters,
            Channels = [.. channels],
        };
    }

    private void Add(XElement element, AnimatorState state)
    {
        if (states.Exists(s => s.Name == state.Name)) Fail(element, $"There are two states \"{state.Name}\".");
        states.Add(state);
        elements.Add(element);
    }

    private AnimatorState ReadState(XElement element)
    {
        string conditions = element.Name.LocalName == "when" ? ReadWhen(element) : (string?)element.Attribute("on") ?? "";
        double seconds = ReadSeconds(element);
        var state = new AnimatorState
        {
            Name = (string?)element.Attribute("name") ?? conditions,
            Seconds = seconds,
            Loop = (string?)element.Attribute("loop") == "true",
            On = [.. conditions.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => ReadCondition(element, c))],
            Tracks = [.. ReadTracks(element), .. element.Elements().SelectMany(ReadPart)],
            Events = [.. ReadEvents(element, seconds).OrderBy(static e => e.At)],
        };
        if (state.Name == "" && element.Name.LocalName == "state") Fail(element, "The state has no name.");
        if (state.Loop && seconds == 0) Fail(element, "A loop needs seconds.");
        return state;
    }

    /// <summary>The one attribute of a "when" that is no other setting names the parameter.</summary>
    private string ReadWhen(XElement element)
    {
        var named = element.Attributes().Where(static a => a.Name.LocalName == "on" || !IsKnown(a.Name.LocalName)).ToList();
        if (named.Count == 1) return $"{named[0].Name.LocalName}={named[0].Value}";
        Fail(element, named.Count == 0 ? "The <when> names no parameter." : $"The <when> names more than one parameter: {string.Join(", ", named.Select(static a => a.Name))}.");
        return "";
    }

    private double ReadSeconds(XElement element)
    {
        if (element.Attribute("seconds") is not { } attribute) return 0;
        if (Number(attribute.Value, out float seconds) && seconds >= 0) return Math.Round(seconds, 6);
        Fail(attribute, $"\"{attribute.Value}\" is no length in seconds.");
        return 0;
    }

    private Condition ReadCondition(XElement element, string text)
    {
        int equals = text.IndexOf('=');
        string name = equals < 0 ? text : text[..equals], wanted = equals < 0 ? "" : text[(equals + 1)..];
        float value = 1;
        ParameterKind kind;
        if (equals < 0) kind = ParameterKind.Trigger;
        else if (wanted is "true" or "false") (kind, value) = (ParameterKind.Bool, wanted == "true" ? 1 : 0);
        else if (Number(wanted, out value)) kind = wanted.Contains('.') ? ParameterKind.Float : ParameterKind.Int;
        else
        {
            Fail(element, $"\"{text}\" is no condition.");
            return default;
        }

        int i = parameters.FindIndex(p => p.Name == name);
        if (i >= 0 && parameters[i].Kind != kind) Fail(element, $"{name} is used as {parameters[i].Kind} and as {kind}.");
        if (i >= 0) return new(i, value);
        parameters.Add(new(name, kind));
        return new(parameters.Count - 1, value);
    }

    private IEnumerable<Track> ReadPart(XElement part)
    {
        if (part.Name.LocalName != "part") Fail(part, $"A state has no <{part.Name.LocalName}>.");
        foreach (var attribute in part.Attributes())
            if (attribute.Name.LocalName != "target" && !kinds.ContainsKey(attribute.Name.LocalName)) Fail(attribute, $"A part has no {attribute.Name}.");
        return ReadTracks(part);
    }

    private IEnumerable<Track> ReadTracks(XElement element)
    {
        string? target = (string?)element.Attribute("target");
        foreach (var attribute in element.Attributes())
        {
            if (!kinds.TryGetValue(attribute.Name.LocalName, out var kind)) continue;
            string text = attribute.Value.Trim();
            string? field = null;
            if (kind == ChannelKind.Field) (field, text) = Cut(text);
            if (kind == ChannelKind.Active && target is null) Fail(attribute, "Only another object can be switched: name it as target.");

            (string values, string easing) = Cut(text);
            var keys = new List<Vector4>();
            foreach (string value in values.Split('>'))
            {
                if (ReadKey(kind, value) is { } key) keys.Add(key);
                else Fail(attribute, $"\"{value}\" is no value for {attribute.Name}.");
            }
            var curve = Curve.Linear;
            if (easing != "" && !Curve.TryParse(easing, null, out curve)) Fail(attribute, $"\"{easing}\" is no easing.");

            var channel = new Channel(target, kind, field);
            if (!channels.Contains(channel)) channels.Add(channel);
            yield return new(channels.IndexOf(channel), [.. keys], curve ?? Curve.Linear);
        }
    }

    private static Vector4? ReadKey(ChannelKind kind, string text)
    {
        if (kind == ChannelKind.Color) return Color.TryParse(text, out var color) ? new(color.R, color.G, color.B, color.A) : null;
        if (kind == ChannelKind.Active) return text is "true" or "false" ? new(text == "true" ? 1 : 0) : null;
        var numbers = new float[3];
        string[] parts = text.Split(',');
        bool several = kind is ChannelKind.Position or ChannelKind.Scale;
        if (parts.Length > (several ? 3 : 1)) return null;
        for (int i = 0; i < parts.Length; i++)
            if (!Number(parts[i], out numbers[i])) return null;
        return kind switch
        {
            ChannelKind.Scale when parts.Length == 1 => new(numbers[0]),
            ChannelKind.Scale when parts.Length == 2 => new(numbers[0], numbers[1], 1, 0),
            ChannelKind.Position when parts.Length == 1 => null,
            ChannelKind.Position or ChannelKind.Scale => new(numbers[0], numbers[1], numbers[2], 0),
            _ => new(numbers[0]),
        };
    }

    private IEnumerable<ClipEvent> ReadEvents(XElement element, double seconds)
    {
        foreach (string entry in ((string?)element.Attribute("events") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            (string time, string operation) = Cut(entry);
            if (!Number(time, out float at) || at < 0 || operation == "") Fail(element, $"\"{entry}\" is no event: write a time and an operation.");
            else if (at > seconds + 1e-5) Fail(element, $"The event \"{entry}\" comes after the clip's end.");
            else yield return ReadEvent(element, Math.Round(at, 6), operation);
        }
        if ((string?)element.Attribute("end") is { } end) yield return ReadEvent(element, seconds, end);
    }

    private ClipEvent ReadEvent(XElement element, double at, string call)
    {
        int open = call.IndexOf('(');
        if (open < 0) return new(at, call, null);
        if (!call.EndsWith(')')) Fail(element, $"\"{call}\" lacks its closing bracket.");
        string argument = call[(open + 1)..].TrimEnd(')').Trim();
        return new(at, call[..open].Trim(), argument == "" ? null : argument);
    }

    private void Link(XElement element, AnimatorState state)
    {
        if (element.Name.LocalName == "animator") return;
        foreach (var attribute in element.Attributes())
            if (element.Name.LocalName == "state" && !IsKnown(attribute.Name.LocalName)) Fail(attribute, $"A state has no {attribute.Name}.");

        state.From = [.. ((string?)element.Attribute("from") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(Find)];
        if ((string?)element.Attribute("then") is not { } then) return;
        state.Then = Find(then);
        if (state.Loop || state.Seconds == 0) Fail(element, "Only a clip that ends can lead on to another state.");

        int Find(string name)
        {
            int i = states.FindIndex(s => s.Name == name);
            if (i < 0) Fail(element, $"There is no state \"{name}\".");
            return i;
        }
    }

    private static bool IsKnown(string attribute) => settings.Contains(attribute) || kinds.ContainsKey(attribute);

    private static (string First, string Others) Cut(string text)
    {
        int space = text.IndexOf(' ');
        return space < 0 ? (text, "") : (text[..space], text[(space + 1)..].Trim());
    }

    private static bool Number(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    private void Fail(IXmlLineInfo where, string message)
    {
        failed = true;
        report(where.LineNumber, message);
    }
}
