using System.Globalization;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Guilds;

/// <summary>Computer players write the id of a text where people write words, so that each reader gets them in their own language.</summary>
public static class ComputerWords
{
    public const int FirstText = 2191000, LastText = 2191999;

    /// <summary>A line of the chat, an introduction or a notice as the player is to read it. What a person wrote stays as it is.</summary>
    public static string Read(string written) => TextOf(written) ?? written;

    /// <summary>Null for what a person wrote.</summary>
    public static string? TextOf(string written) =>
        int.TryParse(written, NumberStyles.None, CultureInfo.InvariantCulture, out int id) && id is >= FirstText and <= LastText
        && GameTableManager.GetText(id) is { Length: > 0 } text ? text : null;
}
