using Brambello.Engine.Time;
using Brambello.Game.Lobby;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Results;

public sealed class UIWindowGameResultNormal : UIWindowGameResultBase
{
    private const double TouchesAfter = 1;

    protected override StageModeType OwnMode => StageModeType.Normal;

    protected override int StageNumber => StageProgress.ConvertStageNum(mStageindex);

    protected override bool HasNextStage => mStageindex < Store.Stages.GetNormalMaxStage();

    protected override void Success()
    {
        base.Success();
        Start(UnlockLater());
    }

    protected override void SelectNextStage() => Store.Stages.SetLastSelectStage(mMode, mStageindex + 1);

    private IEnumerator<Wait> UnlockLater()
    {
        yield return Wait.Real(TouchesAfter);
        TutorialManager.Instance.StageEndTutorial(mStageData);
        UIUtils.SetClickLock(false);
    }
}
