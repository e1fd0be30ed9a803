using Brambello.Game.Net;

namespace Brambello.Game.Ui.Rewards;

/// <summary>The data that the popups for one reward and for several are opened with.</summary>
public struct UIRewardPopUpData : IUIInfoData
{
    public RewardItem[]? mRewards;

    /// <summary>Runs once, when the player closes the popup.</summary>
    public Action? mCloseCallback;

    /// <summary>The rewards went to the mailbox.</summary>
    public bool mIsPackage;

    /// <summary>The reward is a theme, which gets a line of explanation.</summary>
    public bool misTheme;

    /// <summary>The popup says that nothing is left to collect.</summary>
    public bool mReciveAllItem;

    /// <summary>The text id of a further message, 0 for none.</summary>
    public int mStringKey;

    /// <summary>A further message about the mailbox.</summary>
    public string? mMailbox;
}
