using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Results;

public sealed class UIWindowGameResultChallenge : UIWindowGameResultBase
{
    protected override StageModeType OwnMode => StageModeType.Challenge;

    /// <summary>The step that was won: the challenge stands at the next one already.</summary>
    protected override int StageNumber => Store.Challenge.GetChallengeStep() - 1;

    protected override bool HasNextStage =>
        GameTableManager.Instance.ContentsConf is { } conf && Store.Challenge.GetChallengeStep() < conf.maxChallengeStep;

    protected override void Success()
    {
        base.Success();
        UIUtils.SetClickLock(false);
    }

    protected override void SelectNextStage() => Store.Stages.SetLastSelectStage(mMode, Store.Challenge.GetStageGrade());
}
