/*
 * Fills one table with either of two contents. SetList shows the guild that the player waits for
 * and the recommendations, all from GuildManager; OnFound shows the single result of a search.
 * Both clear the table first and arrange it last, and both set the notice for an empty search, so
 * either can follow the other.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds;

/// <summary>The page of a player without a guild: the search, the request that waits, and the recommended guilds.</summary>
public sealed class UIWindowGuild_Recommend : UIGuildPageBase
{
    public RowTable mList = null!;
    public TextInput? mInputFind;

    /// <summary>Hidden models, of which the table holds copies.</summary>
    public Node mJoinWaitTitle = null!, mRecommendTitle = null!, mJoinWaitRow = null!, mRecommendRow = null!;

    /// <summary>Stands in the list's place after a search without a hit.</summary>
    public Node? mNothingFound;

    public override void ShowPage(bool show)
    {
        Node.Active = show;
        if (!show)
            return;
        // Each showing starts with an empty search, so a refresh of the guild window also drops a
        // search result.
        mInputFind.Begin("", GuildData.LongestName);
        SetList();
    }

    public override bool OnKeyEscapeExcute() => true;

    [Operation]
    public void OnButtonFindGuild()
    {
        // A name of blanks only counts as no search and brings the recommendations back.
        if (mInputFind.Trimmed() is { Length: > 0 } name)
            WebManager.Instance.RequestGuildFind(name, OnFound);
        else
            SetList();
    }

    [Operation]
    public void OnChangeFindInput(string text)
    {
        if (text.Length == 0)
            SetList();
    }

    private void SetList()
    {
        var guilds = GuildManager.Instance;
        mList.Clear();
        mNothingFound.SetActiveSelf(false);
        if (guilds.IsWaitingForApproval())
        {
            mList.Add(mJoinWaitTitle);
            // While a request waits, the player's guild data is that of the guild that was asked.
            mList.AddRow<UIScrollItemGuildJoinWait>(mJoinWaitRow).SetInfo(guilds.GetMyGuildData());
        }

        // The title appears only if there are rows to go under it.
        if (guilds.GetRecommendGuildDatas().Count > 0)
            mList.Add(mRecommendTitle);
        guilds.GetRecommendGuildDatas().ForEach(AddGuild);
        mList.Arrange();
    }

    private void OnFound(RSCallBackData answer)
    {
        // After a failed search the table stays as it was.
        if (this.Gone() || answer is not { success: true, body: RSGuildFindPacketBody found })
            return;

        mList.Clear();
        // A successful reply without a guild means no hit, which is not an error.
        mNothingFound.SetActiveSelf(found.departmentData is null);
        if (found.departmentData is { } guild)
            AddGuild(guild);
        mList.Arrange();
    }

    private void AddGuild(GuildData guild) => mList.AddRow<UIScrollItemGuildRecommend>(mRecommendRow).SetInfo(guild);
}
