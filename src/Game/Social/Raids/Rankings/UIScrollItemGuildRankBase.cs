using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>A line of a raid ranking, of a guild or of a player.</summary>
public abstract class UIScrollItemGuildRankBase : Component
{
    private const int TopRanks = 3;

    public UIRankHelper? mRankHelper;
    public Label? mNameLabel, mPointLabel;
    public AtlasSprite? mIcon;

    /// <summary>The backgrounds of the player's own line, of the first three and those without a rank, and of all others.</summary>
    public Node? mMyObj, mTopObj, mOtherObj;

    private long mId;
    private Action<long>? mOnDetail;

    [Operation]
    public void OnClickDetail() => mOnDetail?.Invoke(mId);

    protected void SetDetail(long id, Action<long>? onDetail)
    {
        mId = id;
        mOnDetail = onDetail;
    }

    protected void ShowPlace(int rank, string name, int points, bool isMine)
    {
        mRankHelper?.Rank = rank;
        mNameLabel.SetText(name);
        mPointLabel.SetNumber(points);
        bool isTop = rank <= TopRanks;
        mTopObj.SetActiveSelf(isTop);
        mOtherObj.SetActiveSelf(!isTop);
        mMyObj.SetActiveSelf(isMine);
    }
}
