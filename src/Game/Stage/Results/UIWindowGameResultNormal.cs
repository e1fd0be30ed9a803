using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Results;

public sealed class UIWindowGameResultNormal : UIWindowGameResultBase
{
    private const double TouchesAfter = 1;

    protected override StageModeType OwnMode => StageModeType.Normal;

    protected override int StageNumber => GameTableManager.ConvertStageNum(mStageindex);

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
        if (mResultData.mFirstClear)
            RatingPrompt.OnFirstClear(mResultData.mStageId);
        TutorialManager.Instance.StageEndTutorial(mStageData);
        UIUtils.SetClickLock(false);
    }

    [GallerySample(Seconds = 3)]
    internal static void Sample() => OpenSample(firstClear: true, stars: 3, (6, 25), (9020, 1), (10, 1200));

    [GallerySample("again", Seconds = 3)]
    internal static void RepeatSample() => OpenSample(firstClear: false, stars: 1, (6, 4));

    private static void OpenSample(bool firstClear, short stars, params ReadOnlySpan<(int Item, int Count)> rewards)
    {
        const int Stage = 10002;
        CachingManager.Instance.Stages.SetLastSelectStage(StageModeType.Normal, Stage);

        var result = new UIGameReultData
        {
            mMode = StageModeType.Normal,
            mFirstClear = firstClear,
            mResult = StageResult.Won,
            mGrade = stars,
            mStageId = Stage,
            mEventRate = 2,
            mScore = 25867,
            mMedalCount = firstClear ? 3 : 0,
        };
        foreach (var (item, count) in rewards)
            result.AddReceived(item, count);

        UIManager.Instance.OpenModalWindow<UIWindowGameResultNormal>(result);
    }
}
