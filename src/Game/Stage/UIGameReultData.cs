using Brambello.Game.Core.Messages;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Stage;

/// <summary>How a stage ended and what it brought.</summary>
public sealed class UIGameReultData : IUIInfoData
{
    public StageModeType mMode;

    /// <summary>Won for the first time, as every stage of the challenge is.</summary>
    public bool mFirstClear;

    /// <summary>A <see cref="StageResult"/>.</summary>
    public short mResult;

    /// <summary>The grade is the number of stars.</summary>
    public short mGrade;
    public short mStageId;

    /// <summary>What a running event multiplies the reward with; 0 without one.</summary>
    public short mEventRate;
    public short mHartCount;
    public int mScore, mEvnetScore, mMedalCount;

    /// <summary>The reward, with one entry for each item.</summary>
    public List<RewardItem> mReceived = [];

    public void AddReceived(int itemId, int quantity) => RewardPopups.AddRewardItemItem(mReceived, new() { itemId = itemId, quantity = quantity });
}
