using System.Text;
using Brambello.ContentBuilder.Packing;
using Brambello.Game.Core.Language;
using Brambello.Game.Net;

namespace Brambello.ContentBuilder.Tables;

/// <summary>Cuts a page of the server into its languages. English comes first, and each other one follows a line like "[de]".</summary>
public static class PageBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        var page = new StringBuilder();
        var pages = new Dictionary<string, StringBuilder> { ["en"] = page };
        foreach (var (index, line) in File.ReadLines(source.File).Index())
        {
            if (line is not ['[', .. var language, ']'])
                page.Append(line).Append('\n');
            else if (!LocailManager.CountryCodes.Contains(language))
                problems.Add(source.File, index + 1, $"{language} is no language of the game");
            else if (!pages.TryAdd(language, page = new()))
                problems.Add(source.File, index + 1, $"{language} stands here twice");
        }

        foreach (string language in LocailManager.CountryCodes)
        {
            string text = pages.GetValueOrDefault(language)?.ToString().Trim() ?? "";
            if (text.Length == 0)
                problems.Add(source.File, 1, $"the page is missing in {language}");
            else
                output.AddForServer(WebPages.InLanguage($"/{source.Path}", language)[1..] + ".txt", Encoding.UTF8.GetBytes(text));
        }
    }
}
