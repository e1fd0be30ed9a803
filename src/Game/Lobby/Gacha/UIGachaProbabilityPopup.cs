using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Gacha;

/// <param name="rating">Its weight among all entries.</param>
/// <param name="name">A text id.</param>
public readonly record struct WrappingProbabilityData(int itemIndex, int itemCount, int rating, int name);

/// <summary>Lists what a draw can bring, with the chance of each.</summary>
public sealed class UIGachaProbabilityPopup : UIBaseWindow
{
    public UIListView mList = null!;

    private List<WrappingProbabilityData> mGachaList = [];
    private int mMaxProbability;
    private bool mCombineTextCount;

    protected override void OnCreate()
    {
        base.OnCreate();
        mList.OnUpdateItem = (index, cell) => cell.Get<UIScrollItemGachaProbability>()?.SetInfo(mGachaList[index], mMaxProbability, mCombineTextCount);
        mList.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
    }

    /// <param name="combine">Whether each name is followed by its count.</param>
    public void SetGachaList(List<WrappingProbabilityData>? list, bool combine)
    {
        mGachaList = list ?? [];
        mMaxProbability = mGachaList.Sum(static entry => entry.rating);
        mCombineTextCount = combine;
        mList.SetItemCount(mGachaList.Count, refresh: false);
        mList.Reset();
    }

    [Operation]
    public void OnClose() => Close();

    public override bool OnKeyEscapeExcute()
    {
        Close();
        return true;
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIWindowGacha>()?.OnGachaProbability();
}

public sealed class UIScrollItemGachaProbability : Component
{
    public Label? mName, mProbability;
    public AtlasSprite? mIcon;

    public void SetInfo(WrappingProbabilityData entry, int sumOfRatings, bool combine)
    {
        string name = GameTableManager.GetText(entry.name);
        long hundredths = sumOfRatings == 0 ? 0 : entry.rating * 10_000L / sumOfRatings;
        mIcon.ShowItem(entry.itemIndex);
        mName.SetText(combine ? $"{name}x{UIUtils.GetCountComma(entry.itemCount)}" : name);
        mProbability.SetText($"{hundredths / 100}.{hundredths % 100:D2}%");
    }
}
