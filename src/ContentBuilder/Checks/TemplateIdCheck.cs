using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Finds the ids in templates and animators that name nothing.</summary>
internal static partial class TemplateIdCheck
{
    public static void Check(TemplateSources sources, Problems problems)
    {
        foreach (var (file, root) in sources.Roots)
            foreach (var attribute in root.DescendantsAndSelf().Attributes())
                foreach (string fault in IdsOf(attribute).Select(static id => id.Kind.FaultOf(id.Number)).OfType<string>())
                    problems.Add(file, ((IXmlLineInfo)attribute).LineNumber, fault);
    }

    private static IEnumerable<(IdKind Kind, int Number)> IdsOf(XAttribute attribute) => attribute.Name.LocalName.Split('.')[^1] switch
    {
        "text" or "placeholder" or "StringKey" or "mStringKey" when Number(attribute.Value) is { } id => [(IdKind.Text, id)],
        "sound" or "mSoundIndex" when Number(attribute.Value) is { } id => [(IdKind.Sound, id)],
        "events" or "end" => Call().Matches(attribute.Value).Select(static call => (KindOf(call.Groups[1].Value), Number(call.Groups[2].Value) ?? 0)),
        _ => [],
    };

    private static IdKind KindOf(string operation) => operation switch
    {
        "PlaySound" => IdKind.Sound,
        "OnPlayEffectEvent" => IdKind.Effect,
        _ => IdKind.Shake,
    };

    private static int? Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;

    [GeneratedRegex(@"\b(PlaySound|OnPlayEffectEvent|OnCameraShakeEvent)\((\d+)\)")]
    private static partial Regex Call();
}
