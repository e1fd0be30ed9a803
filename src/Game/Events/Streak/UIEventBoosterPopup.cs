using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Streak;

/// <summary>Shows how high the player's run of wins has come.</summary>
public sealed class UIEventBoosterPopup : UIEventBasePopup
{
    public Label? mStepTitle;
    public Animator? mBoosterAni;

    /// <summary>An object for each step; those of the steps that are reached are shown.</summary>
    public Node[] mGroupObjectArray = [];

    /// <summary>An object for each step; only that of the current step is shown.</summary>
    public Node[] mStepObjectArray = [];

    protected override void Refresh()
    {
        int step = mEventData.last;
        mStepTitle.SetText(UIUtils.StringFormat(TextId.Step, step));
        mBoosterAni.Alive()?.SetInt("step", step);
        foreach (var (i, group) in mGroupObjectArray.Index())
            group.Active = i < step;
        foreach (var (i, mark) in mStepObjectArray.Index())
            mark.Active = i + 1 == step;
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventBoosterPopup>(LimitedEvent.BOOSTER, static record => record.last = 2);
}
