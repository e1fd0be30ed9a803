/*
 * Walks a new player through the game in windows built on TutorialStepBase. Taps arrive in the
 * operations, which press the matching button of the real game where there is one and call
 * RunNextStep. PreRunNextStepAction decides by mStartIndex whether a step also goes on without a
 * tap, either after a pause through RunNextInvoke or through mTypingEndCallback. The lobby and the
 * ready window are looked up at the moment of the tap; when one isn't active its press is left
 * out, but the tutorial still moves on.
 */
using Brambello.Engine.Templates;
using Brambello.Game.Flow;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>A new player's welcome: the story, the first ground and the way to the first stage.</summary>
public sealed class TutorialStep1 : TutorialStepBase
{
    private static UIWindowLobby? Lobby => UIManager.Instance.FindUIWindow<UIWindowLobby>(active: true);

    [Operation]
    public void OnClickNaviReadyClick() => PressNavigator();

    [Operation]
    public void OnClickNaviActionClick() => PressNavigator();

    [Operation]
    public void OnClickStage()
    {
        // BestStageGoing takes the same way as the lobby's own start button, so the player ends up
        // in the ready window or, in challenge mode, in the challenge.
        RunNextStep(isPerformMove: false);
        Lobby?.BestStageGoing();
    }

    protected override void PreRunNextStepAction()
    {
        // Assigned on both outcomes, because a callback left over from index 0 would make later
        // texts run on by themselves.
        mTypingEndCallback = mStartIndex == 0 ? RunNextStep : null;
        if (mStartIndex == 2)
            RunNextInvoke(0.2f);
    }

    private void PressNavigator()
    {
        Lobby?.OnTutorialButtonClick();
        RunNextStep(isPerformMove: false);
    }

    [GallerySample(Seconds = 1)]
    internal static void Sample()
    {
        UIWindowLobby.Sample();
        PlaySample<TutorialStep1>(steps: 0);
    }
}

/// <summary>Leads from a stage's result back to the island.</summary>
public sealed class TutorialStep2 : TutorialStepBase
{
    [Operation]
    public void OnClickHome()
    {
        RunNextStep(isPerformMove: false);
        GameSceneManager.Instance.GamePlayEnd();
    }

    protected override void PreRunNextStepAction()
    {
        if (mStartIndex == 0)
            RunNextInvoke(1.5f);
    }

    [GallerySample(Seconds = 3)]
    internal static void Sample()
    {
        UIWindowGameResultNormal.Sample();
        PlaySample<TutorialStep2>(0, 0);
    }
}

/// <summary>Four taps with a pause between each two.</summary>
[GallerySample]
public sealed class TutorialStep3 : TutorialStepBase
{
    [Operation]
    public void OnClickGoods() => RunNextStep(isPerformMove: false);

    [Operation]
    public void OnClickUsePiece() => RunNextStep(isPerformMove: false);

    [Operation]
    public void OnClickComplete() => RunNextStep(isPerformMove: false);

    [Operation]
    public void OnClickClose() => RunNextStep(isPerformMove: false);

    public override void Close()
    {
        // Dropped before the base closes the window, so that the end of typing has no step left to
        // run.
        mTypingEndCallback = null;
        base.Close();
    }

    protected override void PreRunNextStepAction()
    {
        // Index 1 goes on after 0.4, index 3 after 2 and index 5 after 0.5; at other indices
        // nothing is scheduled and the step waits for a tap.
        float? pause = mStartIndex switch
        {
            1 => 0.4f,
            3 => 2,
            5 => 0.5f,
            _ => null,
        };
        if (pause is { } seconds)
            RunNextInvoke(seconds);
    }
}

/// <summary>Has the player choose an item in the ready window.</summary>
public sealed class TutorialStep4 : TutorialStepBase
{
    [Operation]
    public void OnClickItem()
    {
        UIManager.Instance.FindUIWindow<UIWindowStageReady>(active: true)?.SkillItemClick(0);
        RunNextStep(isPerformMove: false);
    }

    [GallerySample(Seconds = 4)]
    internal static void Sample() =>
        UIManager.Instance.OpenModalWindow<TutorialStep4>()?.Play(GameTableManager.GetNullableData<TutorialTable>(500004)!.Value, closeCallback: null);
}

/// <summary>Dialogues that follow one another by themselves.</summary>
public sealed class TutorialStep5 : TutorialStepBase
{
    /// <summary>
    /// Set anew for each step, so this window needs no operation of its own.
    /// </summary>
    protected override void PreRunNextStepAction() => mTypingEndCallback = RunNextStep;

    [GallerySample(Seconds = 4)]
    internal static void Sample() => PlaySample<TutorialStep5>(steps: 500104);
}

/// <summary>A page over a stage, whose board and clock wait meanwhile.</summary>
public sealed class TutorialInGame : TutorialStepBase
{
    public override void OnStop()
    {
        // Counterpart of the block in PreRunNextStepAction; without it the board would stay
        // blocked after the tutorial stops.
        BoardHandleInputRelease();
        base.OnStop();
    }

    [GallerySample]
    internal static void Sample() =>
        UIManager.Instance.OpenModalWindow<TutorialInGame>()?.Play(GameTableManager.Instance.GetStageStartTutorial(10007), closeCallback: null);

    protected override void PreRunNextStepAction()
    {
        // Only the first step blocks the board, so one release in OnStop is enough.
        if (mStartIndex != 0)
            return;
        BoardHandleInputBlock();
        mTypingEndCallback = RunNextStep;
    }
}
