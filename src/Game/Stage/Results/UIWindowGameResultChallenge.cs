using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Results;

public sealed class UIWindowGameResultChallenge : UIWindowGameResultBase
{
    protected override StageModeType OwnMode => StageModeType.Challenge;

    /// <summary>The step that was won is the last of those that are counted as won.</summary>
    protected override int StageNumber => Store.Challenge.GetStageGrade();

    protected override bool HasNextStage => !Store.Challenge.IsMaxChallengeStage();

    protected override void Success()
    {
        base.Success();
        UIUtils.SetClickLock(false);
    }

    protected override void SelectNextStage() => Store.Stages.SetLastSelectStage(mMode, Store.Challenge.GetStageGrade());

    [GallerySample(Seconds = 3)]
    internal static void Sample()
    {
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Challenge.SetChallengeStep();
        Store.Stages.SetLastSelectStage(StageModeType.Challenge, stage: 0);
        var result = new UIGameReultData { mMode = StageModeType.Challenge, mResult = StageResult.Won, mFirstClear = true, mGrade = 2, mScore = 18240 };
        result.AddReceived((int)GoodsType.Gold, 300);
        UIManager.Instance.OpenModalWindow<UIWindowGameResultChallenge>(result);
    }
}
