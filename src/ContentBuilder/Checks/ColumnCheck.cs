using System.Globalization;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Tables;
using Brambello.Engine.Assets;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Columns of one name mean the same in every table: what they name must exist, and their numbers make sense.</summary>
internal sealed class ColumnCheck(AssetLibrary assets, Problems problems)
{
    private static readonly (string What, Func<int, bool> Exists, string[] Columns)[] ids =
    [
        ("item", GameTableManager.IsContainsData<ItemTable>,
            ["itemId", "rewardId", "rewardId2", "giftId", "content", "itemIndex", "baseId", "moneyType"]),
        ("text", static id => GameTableManager.GetText(id).Length > 0, ["name", "desc", "script", "stringArray"]),
        ("sound", GameTableManager.IsContainsData<SoundData>, ["sound", "fxSound", "targetingSound", "operationSound"]),
        ("effect", GameTableManager.IsContainsData<EffectTable>,
            ["eventFx", "operationEffect", "genFX", "destroyFX", "attackFX", "damageFX", "explodeFX", "transitionFX"]),
        ("piece", GameTableManager.IsContainsData<BlockData>, ["bomb", "mixA", "mixB", "recipe", "baseID", "refID", "cloneBlockID"]),
        ("group in gacha.csv", static group => GameTableManager.Instance.GetGachaGroup(group) is not null, ["gachaType"]),
    ];

    private static readonly string[] pictures = ["icon", "iconlist", "img", "shopImg", "resources", "eventSprite"];

    private static readonly string[] amounts =
    [
        "gachaPrice", "probability", "require", "requireCount", "limitCount", "itemCount", "rewardCount", "rewardcount", "rewardCount2", "giftCount",
    ];

    /// <summary>Places and directions. No other number is below 0.</summary>
    private static readonly string[] signed = ["parameter", "genPosition", "targetPosition", "coordinate1", "coordinate2"];

    public void Check(string folder)
    {
        foreach (var source in SourceFile.Find(folder, ".csv"))
        {
            var sheet = Sheet.Read(source.File, problems);
            foreach (var row in sheet.Rows)
                foreach (var (column, cell) in sheet.Columns.Zip(row.Cells))
                    foreach (string word in cell.Trim('{', '}').Split(',', StringSplitOptions.RemoveEmptyEntries))
                        if (FaultOf(column, word) is { } fault)
                            problems.Add(source.File, row.Line, fault);
        }
    }

    private string? FaultOf(string column, string word)
    {
        if (pictures.Contains(column) && assets.Sprite(Path.GetFileNameWithoutExtension(word)) is null)
            return $"There is no picture {word}.";
        if (!decimal.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number))
            return null;
        if (number < 0 && !signed.Contains(column))
            return $"{column} can't be below 0.";
        if (number == 0)
            return amounts.Contains(column) ? $"{column} can't be 0." : null;
        var (what, exists, _) = Array.Find(ids, kind => kind.Columns.Contains(column));
        return exists?.Invoke((int)number) == false ? $"There is no {what} {word}." : null;
    }
}
