using System.Collections.Immutable;
using System.Text.RegularExpressions;

namespace Brambello.ContentBuilder.Art;

/// <summary>What the words in braces stand for at one place of a description, and how much of a film has passed there.</summary>
public sealed partial class Scope
{
    public static readonly Scope Empty = new(ImmutableDictionary<string, string>.Empty);

    private readonly ImmutableDictionary<string, string> values;

    private Scope(ImmutableDictionary<string, string> values, float time = 0) => (this.values, Time) = (values, time);

    /// <summary>From 0 to 1.</summary>
    public float Time { get; }

    public Scope With(string name, string value) => new(values.SetItem(name, value), Time);

    public Scope At(float time) => new(values, time);

    /// <summary>The text with its words in braces replaced. A word that means nothing here is left as it stands.</summary>
    public string Fill(string text) => text.Contains('{')
        ? Word().Replace(text, match => values.GetValueOrDefault(match.Groups[1].Value, match.Value))
        : text;

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Word();
}
