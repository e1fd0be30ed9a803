using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds.Chat;

/// <summary>A line of the chat. It grows with its text, and has the messages of others translated.</summary>
public sealed class UIScrollItemGuildChat : Component
{
    /// <summary>How much higher a row is than its message, and how much larger the bubble around the message is.</summary>
    private const float RowMargin = 70, BubbleMarginX = 56, BubbleMarginY = 26;

    public Label? mName, mMessage, mTime;
    public Widget? mBubble;
    public Button? mHeartHelpButton;

    private GuildChatData mGuildChatData = new();
    private bool mIsRequestTranslate;

    private static GuildManager Guilds => GuildManager.Instance;

    private string Source => mGuildChatData.msg.Trim();

    public void SetInfo(GuildChatData line)
    {
        mGuildChatData = line;
        mIsRequestTranslate = false;
        SetUI(line);
    }

    [Operation]
    public void OnButtonSendHeart()
    {
        var request = mGuildChatData;
        WebManager.Instance.RequestGuildHeartHelp(Guilds.MyGuildID, request.userKey, request.time, answer =>
        {
            if (!answer.success)
                return;
            Guilds.AddGuildChatData(Guilds.CreateGuildChatData(GuildChatType.HEARTHELP, GuildChatTexts.GaveHeart, sendName: request.name));
            UIEvent.Invoke<EventGuildChatRefresh>();
        });
    }

    protected override void OnFrame()
    {
        if (mIsRequestTranslate && Program.IsAvailableTranslate())
            RequestTranslate();
    }

    private void SetUI(GuildChatData line)
    {
        mName.SetText(line.name);
        mTime.SetText(PlayerDisplay.TimeSince(line.time));
        mHeartHelpButton.SetButtonEnable_image(!line.send, active: "button_small_green", deactive: "button_small_grey");
        string words = ComputerWords.Read(Source, line.userKey);
        if (line.type != (int)GuildChatType.MESSAGE)
            ShowMessage(FixedText(line.type == (int)GuildChatType.HEARTHELP ? line.sendName : line.name));
        else if (words != Source)
            ShowMessage(words);
        else
            ShowWritten();
    }

    private void RequestTranslate()
    {
        mIsRequestTranslate = false;
        Program.RequestTranslate(Source, OnTranslated);
    }

    private string FixedText(string name) => int.TryParse(Source, CultureInfo.InvariantCulture, out int text) ? UIUtils.StringFormat(text, name) : "";

    private void ShowWritten()
    {
        bool translates = Program.IsOn && Guilds.mIsTranslateChat && mGuildChatData.userKey != GameAccountManager.Instance.GetUserKey();
        string known = translates ? Program.GetTranslatedMsg(Source) : "";
        mIsRequestTranslate = translates && known.Length == 0;
        ShowMessage(known.Length > 0 ? known : Source);
    }

    private void OnTranslated(string translation)
    {
        if (translation.Length == 0)
            return;

        Program.SetTranslatedMsg(Source, translation);
        if (this.Gone())
            return;

        float? height = mMessage?.Height;
        ShowMessage(translation);
        if (mMessage?.Height > height)
            Node.GetAbove<UIGuildChatPopup>()?.ResetList();
    }

    private void ShowMessage(string text)
    {
        if (mMessage is not { } message || Get<Widget>() is not { } row)
            return;

        message.Text = text;
        mBubble?.Size = new(message.PrintedSize.X + BubbleMarginX, message.Height + BubbleMarginY);
        row.Height = Math.Max(row.Height, message.Height + RowMargin);
    }
}
