using System.Globalization;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Guilds;

/// <summary>Computer players write the id of a text where people write words, so that each reader gets them in their own language.</summary>
public static class ComputerWords
{
    public const int FirstText = 2191000, LastText = 2191999;

    /// <summary>A line of the chat, an introduction or a notice as the player is to read it. What a person wrote stays as it is, also a number.</summary>
    /// <param name="writer">The account that wrote it.</param>
    public static string Read(string written, long writer) =>
        writer is > 0 and < ComputerPlayerTable.KeyLimit ? TextOf(written) ?? written : written;

    /// <summary>Null without such a text.</summary>
    public static string? TextOf(string id) =>
        int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out int text) && text is >= FirstText and <= LastText
        && GameTableManager.GetText(text) is { Length: > 0 } words ? words : null;
}
