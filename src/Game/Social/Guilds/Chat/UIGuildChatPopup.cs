using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Chat;

/// <summary>The guild's notice and chat. Nothing is pushed or polled: what others wrote comes with the next own line or opening.</summary>
public sealed class UIGuildChatPopup : UIBasePopup
{
    public RowTable mList = null!;
    public TextInput? mInputChat, mInputNotice;
    public Node? mEditNoticeIcon, mButtonHeartHelpOff, mTranslateUIGroup, mTranslateCheck;
    public Label? mLabelHeartHelpCoolTime;

    /// <summary>Hidden models of the rows. An "Add" row follows one of the same name and leaves name and portrait out.</summary>
    public Node? mUIScrollItemChatMeMsg, mUIScrollItemChatMeMsgAdd, mUIScrollItemChatUserMsg, mUIScrollItemChatUserMsgAdd,
        mUIScrollItemChatMeHeart, mUIScrollItemChatMeHeartAdd, mUIScrollItemChatUserHeart, mUIScrollItemChatUserHeartAdd,
        mUIScrollItemChatMeSuccess, mUIScrollItemChatMeSuccessAdd, mUIScrollItemChatUserSuccess, mUIScrollItemChatUserSuccessAdd,
        mUIScrollItemChatSystemMsg;

    private string? mLastChatUserName;
    private long shownCoolTime;

    private static GuildManager Guilds => GuildManager.Instance;

    private static long Now => TimeManager.Instance.GetRealServerTimeLong;

    /// <summary>Seconds until the player may ask for a heart again; 0 while the server's time is not known.</summary>
    private static long CoolTime => Now == 0 ? 0 : Math.Max(0, Guilds.mHeartHelpCoolTime - Now);

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mInputChat.Begin("", GuildData.LongestLine);
        mTranslateUIGroup.SetActiveSelf(Program.IsOn);
        if (Program.IsOn)
        {
            Program.InitTranslate();
            Program.LoadTranslatedMessage();
        }

        SetUI_Notice();
        Refresh(null);
    }

    public override void Close()
    {
        if (Program.IsOn)
            Program.SaveTranslatedMessage();
        base.Close();
    }

    [Operation]
    public void OnClose() => Close();

    [Operation]
    public void OnButtonChatSend()
    {
        if (mInputChat.Trimmed() is { Length: > 0 } text)
            SendChatMsg(GuildChatType.MESSAGE, GameTableManager.Instance.ChangeFilter(text, '*'));
    }

    /// <summary>The return key sends the line and keeps the focus in the field for the next one.</summary>
    [Operation]
    public void OnSubmitChat()
    {
        OnButtonChatSend();
        mInputChat?.HasFocus = true;
    }

    [Operation]
    public void OnButtonHeartHelp()
    {
        if (CoolTime == 0)
            SendChatMsg(GuildChatType.HEART, GuildChatTexts.AskForHeart);
    }

    [Operation]
    public void OnChangeNotice()
    {
        string notice = mInputNotice.Trimmed();
        if (!GuildWords.AcceptLine(notice))
            return;

        WebManager.Instance.RequestGuildNoticeChange(Guilds.MyGuildID, notice, answer =>
        {
            if (answer.success && !this.Gone())
                SetUI_Notice();
        });
    }

    [Operation]
    public void OnTranslateChat()
    {
        if (!Program.IsOn)
            return;
        Guilds.mIsTranslateChat = !Guilds.mIsTranslateChat;
        Refresh(null);
    }

    /// <summary>Stacks the rows and shows the newest.</summary>
    public void ResetList() => mList.ArrangeAtEnd();

    protected override void OnCreate()
    {
        base.OnCreate();
        this.ListenUntilDestroyed<EventGuildChatRefresh>(Refresh);
    }

    protected override void OnFrame()
    {
        long left = CoolTime;
        if (left == shownCoolTime)
            return;

        shownCoolTime = left;
        mButtonHeartHelpOff.SetActiveSelf(left > 0);
        if (left > 0)
            mLabelHeartHelpCoolTime.SetText($"{left / 60:d2}:{left % 60:d2}");
    }

    private void SetUI_Notice()
    {
        var guild = Guilds.GetMyGuildData();
        mInputNotice.Begin(ComputerWords.Read(guild.notice, guild.leader), GuildData.LongestLine);
        mInputNotice?.Get<TouchArea>()?.Enabled = Guilds.IsMyGuildLeader();
        mEditNoticeIcon.SetActiveSelf(Guilds.IsMyGuildLeader());
    }

    private void Refresh(IEvent? data)
    {
        mTranslateCheck.SetActiveSelf(Guilds.mIsTranslateChat);
        mLastChatUserName = null;
        mList.Clear();
        Guilds.GetGuildChatDatas().ForEach(AddChatScrollItem);
        ResetList();
    }

    private void AddChatScrollItem(GuildChatData line)
    {
        var model = ModelOf(line);
        if (model is not null)
            mList.AddRow<UIScrollItemGuildChat>(model).SetInfo(line);
        mLastChatUserName = model is null || line.type == (int)GuildChatType.SYSTEM ? null : line.name;
    }

    private Node? ModelOf(GuildChatData line)
    {
        bool isOwn = line.userKey == GameAccountManager.Instance.GetUserKey();
        var (first, following) = (GuildChatType)line.type switch
        {
            GuildChatType.SYSTEM => (mUIScrollItemChatSystemMsg, mUIScrollItemChatSystemMsg),
            GuildChatType.MESSAGE when isOwn => (mUIScrollItemChatMeMsg, mUIScrollItemChatMeMsgAdd),
            GuildChatType.MESSAGE => (mUIScrollItemChatUserMsg, mUIScrollItemChatUserMsgAdd),
            GuildChatType.HEART when isOwn => (mUIScrollItemChatMeHeart, mUIScrollItemChatMeHeartAdd),
            GuildChatType.HEART => (mUIScrollItemChatUserHeart, mUIScrollItemChatUserHeartAdd),
            GuildChatType.HEARTHELP when isOwn => (mUIScrollItemChatMeSuccess, mUIScrollItemChatMeSuccessAdd),
            GuildChatType.HEARTHELP => (mUIScrollItemChatUserSuccess, mUIScrollItemChatUserSuccessAdd),
            _ => default,
        };
        return line.name == mLastChatUserName ? following : first;
    }

    private void SendChatMsg(GuildChatType type, string msg) => WebManager.Instance.RequestGuildChatSend(Guilds.MyGuildID, msg, type, answer =>
    {
        if (answer.success && type == GuildChatType.HEART)
            OnHeartAsked();
        if (this.Gone())
            return;

        mInputChat?.Value = "";
        if (answer.success)
            Refresh(null);
    });

    /// <summary>The reply leaves the new request out, so its line is added here.</summary>
    private static void OnHeartAsked()
    {
        Guilds.mHeartHelpCoolTime = Now + (GameTableManager.Instance.ContentsConf?.teamHeartCoolTime ?? 0);
        Guilds.AddGuildChatData(Guilds.CreateGuildChatData(GuildChatType.HEART, GuildChatTexts.AskForHeart, sendName: ""));
        QuestManager.Instance.UpdateQuest(QuestSubType.HeartRequest, count: 1, condition: 0);
    }

    [GallerySample]
    internal static void Sample()
    {
        GuildSamples.Chat();
        UIManager.Instance.OpenModalWindow<UIGuildChatPopup>();
    }
}
