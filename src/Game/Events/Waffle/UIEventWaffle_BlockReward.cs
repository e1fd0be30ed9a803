using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Waffle;

/// <summary>One prize box with its price.</summary>
public sealed class UIEventWaffle_BlockReward : Component
{
    public AtlasSprite? mBoxSprite;
    public Label[] mCounts = [];

    /// <summary>The button for a box that is too dear, and the one for a box that the player can pay for.</summary>
    public Node[] mStateButton = [];

    private EventWaffleGachaTable mTable;
    private Action<EventWaffleGachaTable>? mClickCallback;

    public void Show(EventWaffleGachaTable box, bool isAffordable, Action<EventWaffleGachaTable> draw)
    {
        mTable = box;
        mClickCallback = draw;
        mBoxSprite.SetSprite(box.icon);
        mCounts.SetTexts(UIUtils.GetCountComma(box.gachaPrice));
        mStateButton.ShowGroupArrayObject(isAffordable ? 1 : 0);
    }

    [Operation]
    public void OnRewardClick() => mClickCallback?.Invoke(mTable);

    [Operation]
    public void OnGachaExplainClick() => UIEventWaffleGachaWindow.Open(mTable);
}
