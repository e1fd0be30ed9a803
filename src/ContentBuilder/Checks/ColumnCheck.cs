using System.Globalization;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Tables;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Columns of one name mean the same in every table: what they name must exist, and their numbers make sense.</summary>
internal sealed class ColumnCheck(AssetLibrary assets, Problems problems)
{
    private static readonly (IdKind Kind, string[] Columns)[] ids =
    [
        (IdKind.Item, ["itemId", "rewardId", "rewardId2", "giftId", "content", "itemIndex", "baseId", "moneyType"]),
        (IdKind.Text, ["name", "desc", "script", "stringArray"]),
        (IdKind.Sound, ["sound", "fxSound", "targetingSound", "operationSound"]),
        (IdKind.Effect, ["eventFx", "genFX", "destroyFX", "attackFX", "damageFX", "explodeFX", "transitionFX"]),
        (IdKind.Show, ["directingGroup", "operationEffect"]),
        (IdKind.Piece, ["bomb", "mixA", "mixB", "recipe", "baseID", "refID", "cloneBlockID"]),
        (IdKind.Quest, ["questList"]),
        (IdKind.Draw, ["gachaType"]),
    ];

    private static readonly string[] pictures = ["icon", "iconlist", "img", "shopImg", "resources", "eventSprite"];

    private static readonly string[] templates = ["resource", "resourcePath", "fxResource"];

    private static readonly string[] amounts =
    [
        "gachaPrice", "probability", "require", "requireCount", "limitCount", "itemCount", "rewardCount", "rewardcount", "rewardCount2", "giftCount",
    ];

    /// <summary>Places, directions and ranks in a list. No other number is below 0.</summary>
    private static readonly string[] signed =
    [
        "parameter", "genPosition", "targetPosition", "coordinate1", "coordinate2", "sort", "sortTop", "priority",
    ];

    public void Check(string folder)
    {
        foreach (var source in SourceFile.Find(folder, ".csv"))
        {
            var sheet = Sheet.Read(source.File, problems);
            foreach (var row in sheet.Rows)
                foreach (var (column, cell) in sheet.Columns.Zip(row.Cells))
                    foreach (string word in cell.Trim('{', '}').Split(','))
                        if (FaultOf(source, column, word) is { } fault)
                            problems.Add(source.File, row.Line, fault);
        }
    }

    private string? FaultOf(SourceFile table, string column, string word)
    {
        if (word.Length == 0)
            return NeedsFile(table, column) ? $"{column} is empty." : null;
        if (column == "scoreColor" && !Color.TryParse(word, out _))
            return $"{word} is no colour like #FFE36B.";
        return decimal.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number)
            ? FaultOf(column, number)
            : MissingFile(column, word);
    }

    /// <summary>Only a piece may be without an icon: it can't be a goal.</summary>
    private static bool NeedsFile(SourceFile table, string column) =>
        templates.Contains(column) || (pictures.Contains(column) && (table.Path, column) != ("block", "icon"));

    private static string? FaultOf(string column, decimal number)
    {
        if (number < 0 && !signed.Contains(column))
            return $"{column} can't be below 0.";
        if (number == 0)
            return amounts.Contains(column) ? $"{column} can't be 0." : null;
        return number <= int.MaxValue ? Array.Find(ids, kind => kind.Columns.Contains(column)).Kind?.FaultOf((int)number) : null;
    }

    private string? MissingFile(string column, string path)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        if (pictures.Contains(column) && assets.Sprite(name) is null)
            return $"There is no picture {path}.";
        if (templates.Contains(column) && !assets.Has(AssetKind.Template, name))
            return $"There is no template {path}.";
        return path.EndsWith(".sound", StringComparison.Ordinal) && !assets.Has(AssetKind.Sound, name) ? $"There is no sound {path}." : null;
    }
}
