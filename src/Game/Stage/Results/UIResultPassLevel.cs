using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Results;

/// <summary>How far the season's pass has come with the medals of this stage.</summary>
public sealed class UIResultPassLevel : Component
{
    public Slider? mLevelPersentSlider;
    public Label? mPlayPassLevel, mPlayPassValue;

    /// <param name="gained">Without new medals there is nothing to show.</param>
    public void Show(int gained)
    {
        var store = CachingManager.Instance;
        var levels = GameTableManager.Instance.GetSeasonPlayPassTables(store.PlayPass.Season % 100);
        Node.Active = gained > 0 && levels is { Count: > 0 } && GameTableManager.Instance.ContentsConf is not null;
        if (!Node.Active)
            return;

        long medals = store.Items.GetItemCount(GameTableManager.Instance.ContentsConf!.playpassTicket);
        int i = levels!.FindIndex(row => row.medalTotal > medals);
        mPlayPassValue.SetActiveSelf(i >= 0);
        if (i < 0)
        {
            mPlayPassLevel.SetText(GameTableManager.GetText(TextId.Full));
            mLevelPersentSlider.SetValue(1);
            return;
        }

        long reached = medals + levels[i].medal - levels[i].medalTotal;
        mPlayPassLevel.SetText(UIUtils.GetCountComma(i + 1));
        mPlayPassValue.SetText($"{UIUtils.GetCountComma(reached)}/{UIUtils.GetCountComma(levels[i].medal)}");
        mLevelPersentSlider.SetValue((float)reached / levels[i].medal);
    }
}
