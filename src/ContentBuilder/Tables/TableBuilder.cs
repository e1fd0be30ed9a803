using System.Globalization;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Tables;

/// <summary>Packs a table as it is written.</summary>
public static class TableBuilder
{
    /// <summary>Besides the first column, the game finds rows by these.</summary>
    private static readonly string[] lookupColumns = ["keyword", "templateName"];

    public static void Build(SourceFile source, Output output, Problems problems) =>
        output.Add($"tables/{source.Path}.csv", source.BuiltIn, AssetKind.Text, Read(source.File, problems));

    public static void BuildForServer(SourceFile source, Output output, Problems problems) =>
        output.AddForServer($"{source.Path}.csv", Read(source.File, problems));

    private static byte[] Read(string file, Problems problems)
    {
        var sheet = Sheet.Read(file, problems);
        RefuseWordsAsKeys(file, sheet, problems);
        foreach (var (column, name) in sheet.Columns.Index())
        {
            if (column == 0 || lookupColumns.Contains(name))
                RefuseTwins(file, sheet, column, problems);
            if (name == "moneyType")
                RefuseRealMoney(file, sheet, column, problems);
        }

        return File.ReadAllBytes(file);
    }

    private static void RefuseWordsAsKeys(string file, Sheet sheet, Problems problems)
    {
        foreach (var row in sheet.Rows)
        {
            if (!long.TryParse(row.Cells[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _))
            {
                problems.Add(file, row.Line, $"{sheet.Columns[0]} {row.Cells[0]} is no whole number");
            }
        }
    }

    /// <summary>The game has no billing: such a row would be a dead button, or be granted unpaid.</summary>
    private static void RefuseRealMoney(string file, Sheet sheet, int column, Problems problems)
    {
        foreach (var row in sheet.Rows)
        {
            if (Enum.TryParse(row.Cells[column], out GoodsType money) && money == GoodsType.Cash)
                problems.Add(file, row.Line, $"moneyType {(int)money} is real money, which the game can't take");
        }
    }

    /// <summary>A merge keeps both forms of a row that two branches changed.</summary>
    private static void RefuseTwins(string file, Sheet sheet, int column, Problems problems)
    {
        var firstLines = new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase);
        foreach (var row in sheet.Rows)
        {
            string key = row.Cells[column].Trim();
            if (!firstLines.TryAdd(key, row.Line))
                problems.Add(file, row.Line, $"{sheet.Columns[column]} {key} stands in line {firstLines[key]} already");
        }
    }
}
