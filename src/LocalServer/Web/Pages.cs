using System.Net;
using System.Text;

namespace Brambello.LocalServer.Web;

/// <summary>Turns the legal and help pages into HTML. They are written as plain text: the title, then one paragraph a line.</summary>
internal static class Pages
{
    private const string Heading = "# ";

    public static WebFile Render(byte[] source)
    {
        string[] lines = Encoding.UTF8.GetString(source).Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        string title = WebUtility.HtmlEncode(lines.FirstOrDefault() ?? "");

        string page = $$"""
            <!doctype html>
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{title}} - Brambello</title>
            <style>
              body { margin: 0; padding: 2em 1em; background: #8fd3ff; font: 18px/1.55 system-ui, sans-serif; color: #6b3f24 }
              main { max-width: 36em; margin: auto; padding: 1em 2em; background: #fff3db; border: 6px solid #dd9648; border-radius: 28px }
              h1, h2 { color: #1763cf }
            </style>
            <main>
            <h1>{{title}}</h1>
            {{string.Join('\n', lines.Skip(1).Select(Paragraph))}}
            </main>
            """;

        return WebFile.Of(Encoding.UTF8.GetBytes(page), "text/html; charset=utf-8");
    }

    private static string Paragraph(string line) => line.StartsWith(Heading, StringComparison.Ordinal)
        ? $"<h2>{WebUtility.HtmlEncode(line[Heading.Length..])}</h2>"
        : $"<p>{WebUtility.HtmlEncode(line)}</p>";
}
