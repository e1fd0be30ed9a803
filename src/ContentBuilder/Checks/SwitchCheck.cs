using System.Xml;
using System.Xml.Linq;

namespace Brambello.ContentBuilder.Checks;

/// <summary>
/// What a clip moves goes back when its state ends, but what it shows or hides stays so. The state that follows must therefore
/// set the same objects, or the clip's next round begins with what the last one left.
/// </summary>
internal static class SwitchCheck
{
    public static void Check(XElement animator, string file, Problems problems)
    {
        var states = animator.Elements().ToList();
        foreach (var state in states)
        {
            var next = states.Find(other => state.Attribute("then") is { } then && other.Attribute("name")?.Value == then.Value);
            if (next is null)
                continue;

            string left = string.Join(", ", SwitchedBy(state).Except(SwitchedBy(next)));
            if (left.Length > 0)
                problems.Add(file, ((IXmlLineInfo)state).LineNumber, $"The state that follows leaves open whether these are active: {left}.");
        }
    }

    private static IEnumerable<string> SwitchedBy(XElement state) => state.DescendantsAndSelf()
        .Where(static part => part.Attribute("active") is not null)
        .Select(static part => part.Attribute("target")?.Value ?? "itself");
}
