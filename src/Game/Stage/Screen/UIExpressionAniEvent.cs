using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Screen;

/// <summary>Bramble, who watches the stage. What moves him more replaces what moves him less; after that he rests, calm or worried.</summary>
public sealed class UIExpressionAniEvent : Component
{
    /// <summary>The animator shows its new state by then.</summary>
    private const double StateShown = 0.1;

    private static readonly string[] stateNames = [.. Enum.GetNames<ExpressionAni>().Select(static name => name.ToLowerInvariant())];

    public Animator? mAni;
    public AtlasSprite? mFace;

    private ExpressionAni mCurState;
    private Routine? check;

    /// <summary>The moves or seconds from which on he worries, in hundredths of one.</summary>
    public int mIdeleBad { get; set; }

    protected override void OnCreate() => this.ListenUntilDestroyed<EventChangeExpression>(OnChangeExpression);

    protected override void OnEnable() => SetExpressionState(ExpressionAni.IDLE);

    /// <summary>Sets his face, as the animator's states choose it.</summary>
    [Operation]
    public void ShowFace(string picture) => mFace.SetSprite(picture);

    /// <summary>Called when the limit has changed.</summary>
    public void SetLimitCountAni()
    {
        if (mCurState <= ExpressionAni.IDLE_BAD && mAni is { StateLoops: true })
            IdeleAniCheck();
    }

    public void ExpressionCompliment(ComplimentType type)
    {
        // From Good on the expressions follow the grades.
        var expression = ExpressionAni.PROGRESS + (int)type;
        if (type != ComplimentType.None && mCurState < expression)
            SetExpressionState(expression);
    }

    private void OnChangeExpression(IEvent? data)
    {
        if (data is ExpressionData { mExpression: var expression } && expression > mCurState)
            SetExpressionState(expression);
    }

    private void SetExpressionState(ExpressionAni expression)
    {
        if (mCurState == expression)
            return;

        mCurState = expression;
        mAni.Alive()?.Play(stateNames[(int)expression]);
        Stop(check);
        if (Node.Shown)
            check = Start(RestAfterwards());
    }

    private IEnumerator<Wait> RestAfterwards()
    {
        yield return StateShown;
        if (mAni is not { StateLoops: false } animator)
            yield break;
        yield return animator.StateSeconds;
        IdeleAniCheck();
    }

    private void IdeleAniCheck()
    {
        var stage = PuzzleStageManager.Instance;
        if (stage.CurrentPhaseBoard is { CurrentlyAwarding: false })
            SetExpressionState(mIdeleBad >= stage.CurrentLimit * 100 ? ExpressionAni.IDLE_BAD : ExpressionAni.IDLE);
    }
}
