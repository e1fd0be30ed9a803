/*
 * Hands the rewards to a scrolling list, which OnCreate has to set up before SetInfo fills it. The
 * avatar isn't part of that data: the opener sets mCharacter separately, and OnDismissed shows it
 * in a gacha result window.
 */
using Brambello.Engine.Scenes;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Net;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Shows a list of rewards.</summary>
public sealed class UIRewardTallPopUp : UIRewardPopUpBase
{
    private const int NoCharacter = -1;

    public UIListView mRewardScroll = null!;
    public Node? mRewardAllText, mSendMaillExplainObject;

    /// <summary>An avatar that is shown after the list.</summary>
    public int mCharacter = NoCharacter;

    public RewardItem[] mRewardDataList { get; private set; } = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        mRewardScroll.InitRewards();
    }

    public override void SetInfo(IUIInfoData? data)
    {
        var shown = data as UIRewardPopUpData? ?? default;
        mRewardDataList = shown.mRewards ?? [];
        mSendMaillExplainObject.SetActiveSelf(shown.mIsPackage);
        // With both flags set the mailbox explanation wins: the text that all is collected stays
        // hidden.
        mRewardAllText.SetActiveSelf(shown.mReciveAllItem && !shown.mIsPackage);
        mReplaceText.SetActiveSelf(false);
        mRewardScroll.ShowRewards(mRewardDataList);
        base.SetInfo(data);
    }

    protected override void OnDismissed()
    {
        if (mCharacter == NoCharacter)
            return;
        UIWindowGachaResult.CreateGachaResult(mCharacter, gacha: false, closeCallback: null);
        // UIManager may show this same object again, and SetInfo doesn't touch the field, so a
        // value left here would bring up the avatar after a later list too.
        mCharacter = NoCharacter;
    }

    [GallerySample]
    internal static void Sample() => RewardPopups.Show(new() { mRewards = PackageContents.Of(950503), mReciveAllItem = true });
}
