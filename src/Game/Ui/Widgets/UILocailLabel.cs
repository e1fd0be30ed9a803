using Brambello.Engine.Text;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A label in the font that the player's language has for its role.</summary>
public class UILocailLabel : Label
{
    public enum FontType { None, Title, Description, Number }

    private Font? mOriginFont;

    public FontType mFontType;

    protected virtual void ChangeLanguage(IEvent? data) => ApplyFont();

    protected override void OnCreate()
    {
        this.ListenUntilDestroyed<EventLangueChange>(ChangeLanguage);
        mOriginFont = Font;
        ApplyFont();
        base.OnCreate();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ApplyFont();
    }

    private void ApplyFont()
    {
        var language = LocailManager.Instance;
        var font = mFontType switch
        {
            FontType.Title => language.GetTitleFont(),
            FontType.Description => language.GetDecriptionFont(),
            FontType.Number => language.GetNumberFont(),
            _ => null,
        } ?? mOriginFont;
        if (Font != font)
            Font = font;
    }
}

/// <summary>Shows a text of the text tables, in the player's language.</summary>
public class UICustomLabel : UILocailLabel
{
    /// <summary>Negative leaves the label's own text.</summary>
    public int StringKey = -1;

    /// <summary>The text id; another one shows its text at once.</summary>
    public int mStringKey
    {
        get => StringKey;
        set
        {
            if (StringKey == value)
                return;
            StringKey = value;
            ReplaceText();
        }
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void SetLanguage() => ReplaceText();

    public void ReplaceText()
    {
        if (StringKey >= 0)
            Text = GameTableManager.GetText(StringKey);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ReplaceText();
    }

    protected override void ChangeLanguage(IEvent? data)
    {
        base.ChangeLanguage(data);
        ReplaceText();
    }
}
