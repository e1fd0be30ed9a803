using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>A row of the buy popup: something that has to be done first, and whether it is.</summary>
public sealed class ThemeBuyCondition : Component
{
    public Node mGroup = null!;
    public Label? mLabel;
    public Node? mLock, mUnLock;

    /// <param name="text">Null when the theme has no such condition.</param>
    public void Show(string? text, bool isMet)
    {
        mGroup.Active = text is not null;
        mLabel.SetText(text ?? "");
        mLabel.SetColor(isMet ? UIUtils.mUnLockColor : UIUtils.mLockColor);
        mLock.SetActiveSelf(!isMet);
        mUnLock.SetActiveSelf(isMet);
    }
}

/// <summary>The buy popup's row for the price.</summary>
public sealed class ThemeBuyGoods : Component
{
    public Node mGroup = null!;
    public Label? mNeedCount;

    public void Show(int price, bool isAffordable)
    {
        mGroup.Active = price != 0;
        mNeedCount.SetText(UIUtils.GetCountComma(price));
        mNeedCount.SetColor(isAffordable ? UIUtils.mUnLockColor : UIUtils.mLockColor);
    }
}
