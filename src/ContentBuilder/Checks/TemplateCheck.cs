using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Builds every template below a hidden object, where all is looked up and bound but no component comes to life.</summary>
internal sealed class TemplateCheck(SceneWorld world, string folder)
{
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
                problems.Add(files.GetValueOrDefault(name, Path.Combine(folder, name)), fault.Line, fault.Message);
        }
    }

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
        }
    }

    private static bool NamesMissingText(XAttribute attribute) =>
        attribute.Name.LocalName.Split('.')[^1] is "text" or "placeholder" or "StringKey" or "mStringKey"
        && int.TryParse(attribute.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
        && GameTableManager.GetText(id).Length == 0;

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
        foreach (string name in world.Assets.Names(AssetKind.Animator))
            world.Animators.Find(name);
        foreach (string name in world.Assets.Names(AssetKind.Template).Where(static name => !TemplateLibrary.IsStyleSheet(name)))
            world.Builder.Build(name, hidden);
    }

    /// <summary>
    /// A part is judged where it is used, since its users may fill in what it lacks; what is wrong with it there is told of the part's own file.
    /// </summary>
    private bool IsOwn(string name, Fault fault)
    {
        if (PartsOf(name).Any(part => part != name && Has(part, fault)))
            return false;
        var users = parts.Where(user => user.Value.Contains(name)).Select(static user => user.Key).ToList();
        return users.Count == 0 || users.Exists(user => Has(user, fault)) || IsOfExpansion(fault);
    }

    /// <summary>Styles and nested templates are looked up once, for the part alone.</summary>
    private static bool IsOfExpansion(Fault fault) => fault.Message.StartsWith("There is no style", StringComparison.Ordinal)
        || fault.Message.StartsWith("There is no template", StringComparison.Ordinal);

    private string[] PartsOf(string name) => parts.GetValueOrDefault(name, []);

    private bool Has(string name, Fault fault) => faults.TryGetValue(name, out var found) && found.Contains(fault);
}
