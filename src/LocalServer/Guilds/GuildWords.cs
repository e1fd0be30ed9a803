using System.Text;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.LocalServer.Players;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Guilds;

/// <summary>Holds what players write for others to the limits of the game's own inputs.</summary>
internal static class GuildWords
{
    /// <exception cref="Refusal">It is empty or too long, or a part of it can't be seen.</exception>
    public static string Name(string typed)
    {
        string name = typed.Trim();
        bool isFit = name.EnumerateRunes().Count() is > 0 and <= GuildData.LongestName && NameRules.ShowsWhole(name);
        return isFit ? name : throw new Refusal(ResponseError.UNAVAILABLE_NICKNAME);
    }

    /// <summary>An introduction, a notice or a message, as one line that is cut at the limit.</summary>
    public static string Line(string typed) =>
        string.Concat(typed.EnumerateRunes().Take(GuildData.LongestLine).Select(static letter => Rune.IsControl(letter) ? new Rune(' ') : letter));
}
