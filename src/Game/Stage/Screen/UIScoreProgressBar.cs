using System.Globalization;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Screen;

/// <summary>Shows the score, counting up to every new one. Beside the number there is a bar, in which each part ends in a star.</summary>
public sealed class UIScoreProgressBar : Component
{
    /// <summary>Seconds for the whole bar, and at most for what lies beyond it.</summary>
    private const float BarTime = 2, BeyondTime = 0.3f;

    /// <summary>The points beyond the bar that take all of that time.</summary>
    private const float BeyondScore = 500;

    public Label? mScoreLabel;
    public Slider[] mProgressBars = [];
    public UIScoreProgressStar[] mStarImage = [];

    private int mCurrentScore;

    /// <summary>The scores that the stars ask for, rising.</summary>
    private int[] mScoreStep = [];

    public void InitScoreProgressBar(StageTableBase stage)
    {
        StopAll();
        UpdateAni(0);
        if (stage.starScore.IsNullOrEmpty())
            return;

        mScoreStep = stage.starScore;
        for (int i = 0; i < Math.Min(mStarImage.Length, mScoreStep.Length); i++)
        {
            mStarImage[i].Node.Active = true;
            mStarImage[i].SetItemAndScore(mScoreStep[i]);
        }

        for (int i = 0; i < mProgressBars.Length; i++)
            mProgressBars[i].Node.Active = i < mScoreStep.Length;
    }

    /// <summary>Counts from the score that is shown now to this one.</summary>
    public void UpdateScore(int score)
    {
        StopAll();
        if (Node.Shown && mScoreStep.Length > 0)
            Start(CountTo(score));
    }

    /// <summary>Shows a score at once.</summary>
    public void UpdateAni(int score)
    {
        mCurrentScore = score;
        mScoreLabel.SetText(score.ToString(CultureInfo.InvariantCulture));
        for (int i = 0; i < mProgressBars.Length; i++)
            if (mProgressBars[i].Node.Active)
                mProgressBars[i].Value = Progress(i, score);
        foreach (var star in mStarImage)
            if (star.Node.Active)
                star.UpdateAchieved(score);
    }

    private IEnumerator<Wait> CountTo(int score)
    {
        int top = Math.Max(mScoreStep[^1], mCurrentScore), beyond = score - top;
        float start = Percent(mCurrentScore), way = Percent(score) - start;
        float barTime = way / mScoreStep.Length * BarTime, beyondTime = Math.Clamp(beyond / BeyondScore * BeyondTime, 0, BeyondTime);
        for (float time = SceneWorld.Clock.Delta; time < barTime + beyondTime; time += SceneWorld.Clock.Delta)
        {
            UpdateAni(time < barTime ? ScoreAt(start + time * way / barTime) : (int)MathF.Round((time - barTime) * beyond / beyondTime + top));
            yield return Wait.Frame;
        }

        UpdateAni(score);
    }

    /// <summary>Returns how many parts of the bar the score fills.</summary>
    private float Percent(int score)
    {
        float filled = 0;
        for (int i = 0; i < mScoreStep.Length; i++)
            filled += Progress(i, score);
        return filled;
    }

    private int ScoreAt(float percent)
    {
        int score = 0;
        for (int i = 0; i < mScoreStep.Length; i++)
            score += (int)MathF.Round((Step(i) - Step(i - 1)) * Math.Clamp(percent - i, 0, 1));
        return score;
    }

    private float Progress(int part, int score) =>
        score > Step(part - 1) ? Math.Min((score - Step(part - 1)) / (float)(Step(part) - Step(part - 1)), 1) : 0;

    private int Step(int index) => mScoreStep.IsInOfRange(index) ? mScoreStep[index] : 0;
}

/// <summary>A star that lights up when the score reaches it, and stays lit.</summary>
public sealed class UIScoreProgressStar : Component
{
    private const string Lit = "acquire";

    public Animator? mAni;

    private int mGoalScore, mAniAcquireIndex;

    public void SetItemAndScore(int goalScore)
    {
        mGoalScore = goalScore;
        Show(0);
    }

    public void UpdateAchieved(int score)
    {
        if (mAniAcquireIndex == 0 && score >= mGoalScore)
            Show(1);
    }

    private void Show(int lit)
    {
        mAniAcquireIndex = lit;
        mAni.Alive()?.SetInt(Lit, lit);
    }
}
