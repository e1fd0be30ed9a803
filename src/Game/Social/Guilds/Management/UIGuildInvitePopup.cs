using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds.Management;

/// <summary>Lists the leader's friends, to invite them into the guild.</summary>
public sealed class UIGuildInvitePopup : UIBasePopup
{
    public UIListView? mListView;
    public Node? mEmpty;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        Show(FriendManager.Instance.mListFriend);
    }

    [Operation]
    public void OnClose() => Close();

    /// <summary>A refused invitation shows that the list is out of date.</summary>
    public void Synchronize() => WebManager.Instance.RequestFriendAll(_ =>
    {
        if (!this.Gone())
            Show(FriendManager.Instance.mListFriend);
    });

    private void Show(List<FriendData> friends)
    {
        mListView.ShowRows(friends, static (UIScrollItemGuildInvite row, FriendData friend) => row.SetInfo(friend));
        mEmpty.SetActiveSelf(friends.Count == 0);
    }

    [GallerySample]
    internal static void Sample()
    {
        GuildSamples.Join();
        UIManager.Instance.OpenModalWindow<UIGuildInvitePopup>()?.Show(
        [
            new() { name = "Juniper", lastStage = 10021, lastTime = GuildSamples.Now - 600, departmentId = GuildSamples.Guild().id },
            new() { name = "Thistle", lastStage = 10008 },
            new() { name = "Maple", departmentId = 1 },
        ]);
    }
}
