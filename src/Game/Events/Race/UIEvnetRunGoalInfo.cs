using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Race;

/// <summary>One goal beside the race track.</summary>
public sealed class UIEvnetRunGoalInfo : Component
{
    // Each holds a colour for every RewardStage.
    private static readonly Color[] mStageColors = [Rgba(153, 102, 102), Rgba(30, 146, 67), Rgba(114, 114, 98)];
    private static readonly Color[] mRewardSpriteColors = [Color.White, Color.White, Rgba(200, 200, 200, 200)];
    private static readonly Color[] mRewardShadowSpriteColor = [Rgba(200, 158, 140), Rgba(200, 158, 140), Rgba(137, 134, 127)];
    private static readonly Color[] mRewardCountBGSpriteColor = [Rgba(153, 102, 102), Rgba(160, 90, 57), Rgba(137, 134, 127)];

    public Label? mStage, mRewardCount;
    public AtlasSprite? mRewardSprite, mRewardShadowSprite, mRewardCountBGSprite;

    /// <summary>A group of widgets for each <see cref="RewardStage"/>.</summary>
    public Node[] mSlotGroups = [];

    private EventRunTable mTable;
    private Action<EventRunTable>? mOnClickCallBack;

    public RewardStage State { get; private set; }

    public void SetInfo(EventRunTable row, bool claimed, Action<EventRunTable> callback)
    {
        mTable = row;
        mOnClickCallBack = callback;
        bool completed = CachingManager.Instance.Stages.GetBestClearStageNormalNum() >= row.stage;
        State = claimed ? RewardStage.COMPLETE : completed ? RewardStage.RECIVE : RewardStage.NONE;

        mRewardSprite.SetSprite(GameTableManager.Instance.GetItemTable(row.rewardId)?.icon ?? "-1");
        mStage.SetText(UIUtils.StringFormat(TextId.Stage, row.stage));
        mRewardCount.SetText(UIUtils.GetCountComma(row.rewardCount));
        mSlotGroups.ShowGroupArrayObject((int)State);
        mStage?.Color = mStageColors[(int)State];
        mRewardSprite?.Color = mRewardSpriteColors[(int)State];
        mRewardShadowSprite?.Color = mRewardShadowSpriteColor[(int)State];
        mRewardCountBGSprite?.Color = mRewardCountBGSpriteColor[(int)State];
    }

    [Operation]
    public void OnClickAction()
    {
        if (State == RewardStage.RECIVE)
            mOnClickCallBack?.Invoke(mTable);
    }

    private static Color Rgba(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);
}
