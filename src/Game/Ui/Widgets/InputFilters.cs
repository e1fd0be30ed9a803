using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Keeps out of inputs what names, codes and inquiries must not hold.</summary>
public static class InputFilters
{
    /// <summary>Gives the input this text, or the last accepted one again when it holds an emoji or an ideographic space.</summary>
    public static void Accept(this TextInput input, string text, ref string accepted, bool allowsEmoji = false)
    {
        if (!GameTableManager.CheckingSpecialText(text) && (allowsEmoji || !GameTableManager.CheckingEmoji(text)))
            accepted = text;
        input.Value = accepted;
    }
}
