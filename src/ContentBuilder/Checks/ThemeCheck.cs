using System.Xml;
using System.Xml.Linq;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Themes;
using Brambello.Engine.Templates;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Builds each toy of the themes by itself, as if it stood alone in its file. The packed templates have other lines.</summary>
internal static class ThemeCheck
{
    public static void Check(string folder, TemplateLibrary templates, Action<Template> build, Problems problems)
    {
        foreach (var source in SourceFile.Find(folder, ".xml"))
        {
            var theme = ThemeReader.Read(source.File, source.Path);
            if (IdKind.Sound.FaultOf(theme.Sound) is { } fault)
                problems.Add(source.File, LineOf(theme.Source), fault);

            // A player who has won the game's last stage has no next one, and gets no further step.
            foreach (var step in theme.Steps)
                if (!GameTableManager.IsContainsData<NormalStageTable>(step.Stage + 1))
                    problems.Add(source.File, LineOf(step.Source), $"No stage follows {step.Stage}, so this step could never be taken.");

            foreach (var toy in theme.Sea.Concat(theme.Grounds.SelectMany(static ground => ground.Toys)).DistinctBy(static toy => toy.Source))
                if (templates.Read(source.File, new string('\n', LineOf(toy.Source) - 1) + toy.Element.ToString(SaveOptions.DisableFormatting)) is { } template)
                    build(template);
        }
    }

    private static int LineOf(IXmlLineInfo element) => element.LineNumber;
}
