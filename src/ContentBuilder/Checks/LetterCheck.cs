using System.Text;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Tables;
using Brambello.Engine.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using SkiaSharp;

namespace Brambello.ContentBuilder.Checks;

/// <summary>
/// Checks that every character of a text is in its language's own fonts. The game would borrow a missing one from another font, where it
/// looks foreign.
/// </summary>
internal sealed class LetterCheck(string contentFolder, AssetLibrary assets, Problems problems)
{
    /// <summary>What the code writes around numbers and times.</summary>
    private const string Signs = "0123456789 .,:/+-%x*()[]";

    private readonly string fontTable = Path.Combine(contentFolder, "tables/font.csv");

    public void Check()
    {
        var features = SourceFile.Find(Path.Combine(contentFolder, "texts"), ".csv")
            .Select(source => (source.File, Sheet: Sheet.Read(source.File, problems))).ToList();
        var uses = (GameTableManager.Instance.FindTable<ResourceFontTable>() ?? Enumerable.Empty<ResourceFontTable>())
            .SelectMany(static row => new[] { row.font, row.font_label, row.font_num }.Distinct().Select(font => (Font: font, Row: row)));

        foreach (var languages in uses.GroupBy(static use => use.Font, static use => use.Row))
        {
            using var font = Open(languages.Key);
            foreach (var language in languages)
            {
                int line = TableCheck.LineOfKey(fontTable, language.index);
                if (!LocailManager.CountryCodes.Contains(language.text))
                    problems.Add(fontTable, line, $"There is no language \"{language.text}\".");
                else if (font is null)
                    problems.Add(fontTable, line, $"There is no font {languages.Key}.");
                else if (Missing(font, Signs) is { Length: > 0 } signs)
                    problems.Add(fontTable, line, $"{languages.Key} lacks {signs}.");
                else
                    features.ForEach(feature => CheckColumn(feature.File, feature.Sheet, language.text, font, languages.Key));
            }
        }
    }

    private void CheckColumn(string file, Sheet sheet, string language, SKFont font, string fontName)
    {
        int column = Array.IndexOf(sheet.Columns, language);
        if (column < 0)
            return;

        foreach (var row in sheet.Rows)
        {
            if (Missing(font, row.Cells[column]) is { Length: > 0 } letters)
                problems.Add(file, row.Line, $"Text {row.Cells[0]} in {language} has letters that {fontName} lacks: {letters}.");
        }
    }

    private SKFont? Open(string name)
    {
        if (assets.Bytes(AssetKind.Font, Path.GetFileNameWithoutExtension(name)) is not { } file)
            return null;

        using var data = SKData.CreateCopy(file);
        using var typeface = SKTypeface.FromData(data);
        return typeface is null ? null : new(typeface);
    }

    private static string Missing(SKFont font, string text) => font.ContainsGlyphs(text)
        ? ""
        : string.Join(", ", text.EnumerateRunes().Distinct().Where(letter => !font.ContainsGlyph(letter.Value)).Select(Describe));

    private static string Describe(Rune letter) => $"{letter} (U+{letter.Value:X4})";
}
