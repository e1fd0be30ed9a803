using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Raids.Rankings;

/// <summary>Shows a rank on its medal, or on a plain background when it has won none.</summary>
public sealed class UIRankHelper : Component
{
    public Label? mRankLabel;

    /// <summary>The medals, from the first place on.</summary>
    public Node?[] mBgObj = [];
    public Node? mBgDefault;

    /// <summary>0 is no rank.</summary>
    public int Rank
    {
        get;
        set
        {
            field = value;
            if (value > 0)
                mRankLabel.SetNumber(value);
            else
                mRankLabel.SetText("-");
            mBgObj.ShowGroupArrayObject(value - 1);
            mBgDefault.SetActiveSelf(value < 1 || value > mBgObj.Length);
        }
    }
}
