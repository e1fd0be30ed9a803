using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Guilds;

/// <summary>Checks what players write about their guild. A toast tells the player when a text is refused.</summary>
internal static class GuildWords
{
    private const int EnterName = 1021022, ChooseBadge = 1021019;

    public static bool AcceptName(string name, bool hasBadge = true)
    {
        if (name.Length == 0)
            UIWindowToast.Show(EnterName);
        else if (!hasBadge)
            UIWindowToast.Show(ChooseBadge);
        else if (GameTableManager.CheckingEmoji(name) || GameTableManager.CheckingSpecialText(name))
            UIWindowToast.Show(TextId.NotAllowed);
        else
            return AcceptLine(name);
        return false;
    }

    public static bool AcceptLine(string text)
    {
        if (!GameTableManager.Instance.ContainsFilter(text, out string word))
            return true;
        UIWindowToast.Show($"{GameTableManager.GetText(TextId.NotAllowed)}({word})");
        return false;
    }

    public static void Begin(this TextInput? input, string text, int limit)
    {
        input?.Limit = limit;
        input?.Value = text;
    }

    public static string Trimmed(this TextInput? input) => input?.Value.Trim() ?? "";
}
