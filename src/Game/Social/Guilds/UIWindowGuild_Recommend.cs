using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Extensions;
using Brambello.Game.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Guilds;

/// <summary>The page of a player without a guild: the search, the request that waits, and the recommended guilds.</summary>
public sealed class UIWindowGuild_Recommend : UIGuildPageBase
{
    public ScrollView? mScrollView;
    public Table mTable = null!;
    public TextInput? mInputFind;

    /// <summary>Hidden models, of which the table holds copies.</summary>
    public Node? mJoinWaitTitle, mRecommendTitle, mJoinWaitRow, mRecommendRow;

    /// <summary>Stands in the list's place after a search without a hit.</summary>
    public Node? mNothingFound;

    public override void ShowPage(bool show)
    {
        Node.Active = show;
        if (show) SetList();
    }

    public override bool OnKeyEscapeExcute() => true;

    [Operation]
    public void OnButtonFindGuild()
    {
        if (mInputFind.Trimmed() is { Length: > 0 } name) WebManager.Instance.RequestGuildFind(name, OnFound);
        else SetList();
    }

    [Operation]
    public void OnChangeFindInput(string text)
    {
        if (text.Length == 0) SetList();
    }

    private void SetList()
    {
        var guilds = GuildManager.Instance;
        mInputFind?.Limit = GuildWords.NameLimit;
        UIUtils.DestroyChildrenForWidgets(mTable.Node);
        mNothingFound.SetActiveSelf(false);
        if (guilds.IsWaitingForApproval())
        {
            mTable.AddRow(mJoinWaitTitle);
            mTable.AddRow(mJoinWaitRow)?.Get<UIScrollItemGuildJoinWait>()?.SetInfo(guilds.GetMyGuildData());
        }
        if (guilds.GetRecommendGuildDatas().Count > 0) mTable.AddRow(mRecommendTitle);
        guilds.GetRecommendGuildDatas().ForEach(AddGuild);
        ResetList();
    }

    private void OnFound(RSCallBackData answer)
    {
        if (this.Gone() || answer is not { success: true, body: RSGuildFindPacketBody found }) return;
        UIUtils.DestroyChildrenForWidgets(mTable.Node);
        mNothingFound.SetActiveSelf(found.departmentData is null);
        if (found.departmentData is { } guild) AddGuild(guild);
        ResetList();
    }

    private void AddGuild(GuildData guild) => mTable.AddRow(mRecommendRow)?.Get<UIScrollItemGuildRecommend>()?.SetInfo(guild);

    private void ResetList()
    {
        mTable.Reposition();
        mScrollView?.InvalidateBounds();
        mScrollView?.ResetPosition();
    }
}
