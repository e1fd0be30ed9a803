using System.Globalization;
using System.Text;
using Brambello.Engine.Drawing;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui;

public static partial class UIUtils
{
    private const int Percent = 1004001;

    /// <summary>The colour of a count that is used up, and of any other.</summary>
    public static readonly Color
        mLockColor = new(193 / 255f, 13 / 255f, 4 / 255f),
        mUnLockColor = new(139 / 255f, 89 / 255f, 68 / 255f);

    /// <summary>A text of the tables with its numbered places filled in.</summary>
    public static string StringFormat(int stringIndex, params object[] arg) => Core.Text.Format(GameTableManager.GetText(stringIndex), arg);

    /// <summary>1234567 as 1,234,567, or as the player's region writes it.</summary>
    public static string GetCountComma(long value) => value.ToString("n0", CultureInfo.CurrentCulture);

    public static string GetCountPersent(int value) => StringFormat(Percent, value);

    /// <summary>Empty for an unknown item.</summary>
    public static string GetItemNameQuantity(int index, long quantity) =>
        GameTableManager.GetData<ItemTable>(index, out var item) ? $"{GameTableManager.GetText(item.name)} x{GetCountComma(quantity)}" : "";

    public static string GetQuantityForX(int name, int quantity) => $"{GameTableManager.GetText(name)} x{quantity}";

    /// <summary>The game doesn't use it yet.</summary>
    public static ItemType GetItemType(int itemIndex) => GameTableManager.IsContainsData<ItemTable>(itemIndex) ? ItemType.GOODS : ItemType.NONE;

    /// <summary>Packs a text that a player typed so that it can stand in a web address: encoded as in forms, then in Base64.</summary>
    public static string GetURLEncoding(string? encodingString)
    {
        if (string.IsNullOrEmpty(encodingString))
            return "";

        var encoded = new StringBuilder();
        foreach (byte b in Encoding.UTF8.GetBytes(encodingString))
        {
            if (char.IsAsciiLetterOrDigit((char)b) || "-_.!*'()".Contains((char)b))
                encoded.Append((char)b);
            else if (b == ' ')
                encoded.Append('+');
            else
                encoded.Append('%').Append(b.ToString("x2", CultureInfo.InvariantCulture));
        }

        return Convert.ToBase64String(Encoding.ASCII.GetBytes(encoded.ToString()));
    }
}
