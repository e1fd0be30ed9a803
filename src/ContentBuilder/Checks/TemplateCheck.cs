using System.Globalization;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Builds every template below a hidden object, where all is looked up and bound but no component comes to life.</summary>
internal sealed partial class TemplateCheck(SceneWorld world, string folder)
{
    private const string NoField = "No field takes";

    private readonly record struct Fault(int Line, string Message);

    private readonly Dictionary<string, string> files = [];
    private readonly Dictionary<string, HashSet<Fault>> faults = [];

    /// <summary>The templates that each one names with "use".</summary>
    private readonly Dictionary<string, string[]> parts = [];

    public void Check(Problems problems)
    {
        ReadSources(problems);
        BuildAll();
        foreach (var (name, found) in faults)
        {
            foreach (var fault in found.Where(fault => IsOwn(name, fault)))
            {
                var (file, line) = files.TryGetValue(name, out string? source) ? PlaceOf(source, fault) : PlaceInTheme(name, fault);
                problems.Add(file, line, fault.Message);
            }
        }
    }

    /// <summary>An attribute may come from a style, or from where a part is used.</summary>
    private (string File, int Line) PlaceOf(string file, Fault fault)
    {
        string attribute = Attribute().Match(fault.Message).Value;
        if (attribute.Length == 0 || LineWith(file, attribute, fault.Line) == fault.Line)
            return (file, fault.Line);

        return files.Values.Distinct().Where(static other => Path.GetFileName(other).StartsWith("styles", StringComparison.Ordinal)).Prepend(file)
            .Select(place => (place, LineWith(place, attribute))).FirstOrDefault(static place => place.Item2 > 0, (file, fault.Line));
    }

    /// <summary>A theme's template has other lines than the file that it is made of, but the same words.</summary>
    private (string File, int Line) PlaceInTheme(string name, Fault fault)
    {
        string file = Path.Combine(Path.GetDirectoryName(folder)!, "themes", name + ".xml");
        string[] words = [.. QuotedWord().Matches(fault.Message).Select(static word => word.Groups[1].Value)];
        return (file, File.Exists(file) ? Array.FindIndex(File.ReadAllLines(file), line => words.All(line.Contains)) + 1 : 0);
    }

    /// <summary>The first line with these words, or 0.</summary>
    private static int LineWith(string file, string words, int from = 1) =>
        Array.FindIndex(File.ReadAllLines(file), Math.Max(from, 1) - 1, line => line.Contains(words, StringComparison.Ordinal)) + 1;

    private void ReadSources(Problems problems)
    {
        foreach (var source in SourceFile.Find(folder, ".xml"))
        {
            var root = XElement.Load(source.File, LoadOptions.SetLineInfo);
            bool holdsMany = root.Name.LocalName is "animators" or "templates";
            foreach (var template in holdsMany ? root.Elements() : [root])
            {
                string name = holdsMany ? template.Attribute("name")!.Value : Path.GetFileName(source.Path);
                files[name] = source.File;
                parts[name] = [.. template.DescendantsAndSelf("use").Attributes("template").Select(static attribute => attribute.Value)];
            }

            foreach (var animator in root.DescendantsAndSelf("animator"))
                SwitchCheck.Check(animator, source.File, problems);
            foreach (var attribute in root.DescendantsAndSelf().Attributes().Where(NamesMissingText))
                problems.Add(source.File, ((IXmlLineInfo)attribute).LineNumber, $"There is no text {attribute.Value}.");
            foreach (var attribute in root.DescendantsAndSelf().Attributes())
                foreach (string sound in Sound().Matches(attribute.ToString()).Select(static sound => sound.Groups[1].Value).Where(IsMissingSound))
                    problems.Add(source.File, ((IXmlLineInfo)attribute).LineNumber, $"There is no sound {sound}.");
        }
    }

    private static bool NamesMissingText(XAttribute attribute) =>
        attribute.Name.LocalName.Split('.')[^1] is "text" or "placeholder" or "StringKey" or "mStringKey"
        && int.TryParse(attribute.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
        && GameTableManager.GetText(id).Length == 0;

    private static bool IsMissingSound(string id) =>
        !GameTableManager.IsContainsData<SoundData>(int.Parse(id, CultureInfo.InvariantCulture))
        && !GameTableManager.IsContainsData<ResourceSoundData>(int.Parse(id, CultureInfo.InvariantCulture));

    private void BuildAll()
    {
        world.Templates.Problem = (name, line, message) =>
        {
            if (!faults.TryGetValue(name, out var found))
                faults.Add(name, found = []);
            found.Add(new(line, message));
        };
        var hidden = world.AddRoot("hidden");
        hidden.Active = false;
        var words = WordsOfCode();
        foreach (string name in world.Assets.Names(AssetKind.Animator))
            foreach (var parameter in world.Animators.Find(name)?.Parameters.Where(parameter => !words.Contains(parameter.Name)) ?? [])
                world.Templates.Problem(name, 0, $"The animator \"{name}\" waits for \"{parameter.Name}\", which no code sets.");
        foreach (string name in world.Assets.Names(AssetKind.Template).Where(static name => !TemplateLibrary.IsStyleSheet(name)))
            if (world.Builder.Build(name, hidden) is { } built)
                CheckObject(built, isRoot: true);
    }

    /// <summary>The game passes over a name that fills no field, and over what a clip doesn't find: a misspelt one would go unnoticed.</summary>
    private void CheckObject(Node node, bool isRoot = false)
    {
        if (node.Origin is { } origin)
        {
            if (!isRoot && origin.Element["name"] is ['m', >= 'A' and <= 'Z', ..] name && !IsTaken(node, name.Split('[')[0]))
                world.Templates.Problem(origin.Template.Name, origin.Element.Line, $"{NoField} \"{name}\".");
            if (node.Get<Animator>() is { Asset: not null } animator)
                foreach (string missing in animator.Missing())
                    world.Templates.Problem(origin.Template.Name, origin.Element.Line, $"The animator \"{animator.File}\" needs \"{missing}\" here.");
        }

        foreach (var child in node.Children)
            CheckObject(child);
    }

    private static bool IsTaken(Node node, string name)
    {
        for (var at = node; at is not null; at = at.Parent)
            if (at.Components.Exists(component => ComponentClass.Of(component).Member(name) is { IsReference: true }))
                return true;
        return false;
    }

    /// <summary>The texts that stand in the code of game and engine.</summary>
    private static HashSet<string> WordsOfCode()
    {
        var words = new HashSet<string>();
        foreach (var module in (Type[])[typeof(GameTableManager), typeof(SceneWorld)])
        {
            using var file = new PEReader(File.OpenRead(module.Assembly.Location));
            var code = file.GetMetadataReader();
            for (var at = MetadataTokens.UserStringHandle(1); !at.IsNil; at = code.GetNextHandle(at))
                words.Add(code.GetUserString(at));
        }

        return words;
    }

    /// <summary>
    /// A part is judged where it is used, since its users may fill in what it lacks; what is wrong with it there is told of the part's own file.
    /// </summary>
    private bool IsOwn(string name, Fault fault)
    {
        if (PartsOf(name).Any(part => part != name && Has(part, fault)))
            return false;
        var users = parts.Where(user => user.Value.Contains(name)).Select(static user => user.Key).ToList();
        if (fault.Message.StartsWith(NoField, StringComparison.Ordinal))
            return IsEverywhere(name, fault);
        return users.Count == 0 || users.Exists(user => Has(user, fault)) || IsOfExpansion(fault);
    }

    /// <summary>Whether no user, nor a user's user, makes up for it.</summary>
    private bool IsEverywhere(string name, Fault fault) =>
        Has(name, fault) && parts.Where(user => user.Value.Contains(name)).All(user => IsEverywhere(user.Key, fault));

    /// <summary>Styles and nested templates are looked up once, for the part alone.</summary>
    private static bool IsOfExpansion(Fault fault) => fault.Message.StartsWith("There is no style", StringComparison.Ordinal)
        || fault.Message.StartsWith("There is no template", StringComparison.Ordinal);

    private string[] PartsOf(string name) => parts.GetValueOrDefault(name, []);

    private bool Has(string name, Fault fault) => faults.TryGetValue(name, out var found) && found.Contains(fault);

    /// <summary>What a message quotes, or names as an element.</summary>
    [GeneratedRegex("[<\"]([^<>\"]+)[>\"]")]
    private static partial Regex QuotedWord();

    [GeneratedRegex("[\\w.]+=\"[^\"]*\"")]
    private static partial Regex Attribute();

    [GeneratedRegex("""(?:PlaySound\(|^sound=")(\d+)""")]
    private static partial Regex Sound();
}
