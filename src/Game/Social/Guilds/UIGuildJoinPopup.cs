using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Guilds;

/// <summary>Presents a guild that the player may ask to join.</summary>
public abstract class UIGuildJoinPopup : UIBasePopup
{
    public AtlasSprite? mBadge;
    public Label? mName, mMemberCount, mScore;
    public Node? mLock;

    protected GuildData? mGuildData;

    [Operation]
    public void OnClose() => Close();

    /// <summary>A player who has not come far enough is told so.</summary>
    protected static bool AcceptStage(GuildData guild)
    {
        if (CachingManager.Instance.Stages.GetBestStageNormalNum() >= guild.joinLv)
            return true;
        UIWindowToast.Show(GuildReplies.StageTooLow);
        return false;
    }

    protected void ShowGuild(GuildData? guild)
    {
        mGuildData = guild;
        mBadge.ShowBadge(guild?.badge ?? 0);
        mLock.SetActiveSelf(guild?.joinType > 0);
        mName.SetText(guild?.name ?? "-");
        mScore.SetText(guild is null ? "-" : UIUtils.GetCountComma(guild.point));
        if (guild is null)
            mMemberCount.SetText("-");
        else
            mMemberCount.ShowMemberCount(guild);
    }

    /// <summary>Returns whether the request was accepted for sending.</summary>
    protected bool AskToJoin(GuildData guild, Action<long>? asked) =>
        WebManager.Instance.RequestGuildRequest(guild.id, CachingManager.Instance.Stages.GetBestStageNormal(), answer =>
        {
            if (answer.code == RSCallBackData.NoReply || this.Gone())
                return;

            if (answer.success)
                asked?.Invoke(guild.id);

            // After a refusal what it shows of the guild is no longer true.
            Close();
        });
}
