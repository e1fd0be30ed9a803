using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Friends;

/// <summary>A player's card, with a button that asks them to be friends.</summary>
public sealed class UIUserInfoPopup : UIBasePopup
{
    /// <summary>The player as the opener's list knows them, and what the server adds.</summary>
    public sealed record Info(long userKey, string name, int avatar, RSFriendInfo profile, short charlv = 0) : IUIInfoData;

    public AtlasSprite? mAvatarIcon, mGuildIcon;
    public Label? mCharacterLevelLabel, mGuildNameLabel, mNameLabel, mLastLoginLabel, mMemoLabel;
    public Label? mBestNormalStageLabel, mBestHardStageLabel, mPointLabel, mChallengeRankLabel, mSeasonPointLabel, mFloorLabel;
    public Node? mFriendRequestObj;
    public Table? mBottomButtonTable;

    private Info? mInfo;

    /// <summary>Asks the server about the player. One who has withdrawn has no card, and leaves the list from which they were opened.</summary>
    public static void Open(long userKey, string name, int avatar) => WebManager.Instance.RequestFriendInfo(userKey, result =>
    {
        if (result is { success: true, body: RSFriendInfo profile })
        {
            UIManager.Instance.OpenModalWindow<UIUserInfoPopup>(new Info(userKey, name, avatar, profile));
            return;
        }

        if (result.code == RSCallBackData.NoReply)
            return;
        FriendRefusals.ShowAndSynchronize(result.code);
        GuildSync.FetchOwn();
    });

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        if (data is not Info info)
            return;

        mInfo = info;
        ShowPlayer(info);
        ShowRecords(info.profile);
        UpdateFriendRequestBtn();
    }

    [Operation]
    public void OnClickRequestFriend()
    {
        if (mInfo is not null)
            FriendRefusals.Ask(mInfo.userKey, () => this.Alive()?.UpdateFriendRequestBtn());
    }

    [Operation]
    public void OnClose() => Close();

    private static string NumberOrDash(int number) => number > 0 ? UIUtils.GetCountComma(number) : "-";

    private void ShowPlayer(Info info)
    {
        mAvatarIcon.ShowAvatar(info.avatar);
        mNameLabel.SetText(info.name);
        mCharacterLevelLabel.SetNumber(info.charlv);
        mCharacterLevelLabel.SetActiveSelf(info.charlv > 0);
        mLastLoginLabel.ShowLastSeen(info.profile.lastTime);
        mMemoLabel.SetText(ComputerWords.Read(info.profile.memo ?? "", info.profile.deptLeader));
        mGuildNameLabel.SetText(info.profile.deptName ?? "");
        var badge = GameTableManager.GetNullableData<GuildBadgeTable>(info.profile.badge);
        mGuildIcon.SetActiveSelf(badge is not null);
        if (badge is { resources: var picture })
            mGuildIcon.SetSprite(picture);
    }

    private void ShowRecords(RSFriendInfo profile)
    {
        mBestNormalStageLabel.SetText(NumberOrDash(PlayerDisplay.ReachedStage(profile.lastStage)));
        mBestHardStageLabel.SetText(NumberOrDash(profile.hardStage > 0 ? PlayerDisplay.ReachedStage(profile.hardStage) : 0));
        mChallengeRankLabel.SetText(NumberOrDash(profile.crank));
        mPointLabel.SetText(UIUtils.GetCountComma(profile.point));
        mSeasonPointLabel.SetText(UIUtils.GetCountComma(profile.spoint));
        mFloorLabel.SetText(UIUtils.GetCountComma(profile.floor));
    }

    private void UpdateFriendRequestBtn()
    {
        if (mInfo is not { userKey: var key })
            return;

        var friends = FriendManager.Instance;
        mFriendRequestObj.SetActiveSelf(key != GameAccountManager.Instance.GetUserKey() && !friends.IsMyFriend(key) && !friends.IsRequestedFriend(key));
        mBottomButtonTable?.Reposition();
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIUserInfoPopup>(new Info(userKey: 77, "Juniper", avatar: 3003, new()
    {
        memo = ComputerWords.TextOf("2191107") ?? "",
        deptName = "Moonlit Meadow",
        badge = 2,
        crank = 14,
        point = 12840,
        spoint = 2310,
        lastStage = 10087,
        lastTime = TimeManager.Instance.GetCurrentServerTimeLong - 7500,
    }));
}
