using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Fortune;

/// <summary>One level of the ladder, with the prizes that its cookie can hold.</summary>
public sealed class UIScrollItemReward_EventFortune : Component
{
    private enum Rung { Current, Later, Opened }

    public Node? mBoxRewardTop;

    /// <summary>The backgrounds of the current level, of a later one and of an opened one.</summary>
    public Node[] mBG = [];

    public Node[] mItemGroup = [];
    public AtlasSprite[] mItemSprite = [];
    public Label[] mAmounts = [];

    /// <summary>The label of a level that is still closed, and of an opened one.</summary>
    public Label[] mLevel = [];

    /// <param name="current">The key of the level that is opened next.</param>
    public void Show(EventFortuneTable level, int current)
    {
        var rung = level.index == current ? Rung.Current : level.index > current ? Rung.Later : Rung.Opened;
        mBoxRewardTop.SetActiveSelf(rung != Rung.Opened);
        mBG.ShowGroupArrayObject((int)rung);
        mLevel.SetTexts(UIUtils.StringFormat(UIEventFortunePopup.LevelText, level.index - FortuneEvent.KeyBase));
        mLevel[0].SetActiveSelf(rung != Rung.Opened);
        mLevel[1].SetActiveSelf(rung == Rung.Opened);

        var prizes = GameTableManager.Instance.GetGachaGroup(level.gachaType) ?? [];
        for (int i = 0; i < mItemGroup.Length; i++)
        {
            mItemGroup[i].SetActiveSelf(i < prizes.Count);
            if (i >= prizes.Count)
                continue;
            mItemSprite[i].ShowItem(prizes[i].itemId);
            mAmounts[i].SetText(UIUtils.GetCountComma(prizes[i].count));
        }
    }
}
