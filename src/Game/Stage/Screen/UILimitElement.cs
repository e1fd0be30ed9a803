using System.Globalization;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Screen;

/// <summary>The moves or seconds that are left. It warns when they run out.</summary>
public sealed class UILimitElement : Component
{
    private const int LastMoves = 5, LastSeconds = 10;
    private const string Warning = "action";

    /// <summary>The digits: ones, then tens.</summary>
    public AtlasSprite[] mLimitTextSprite = [];

    public Table? mLimitTextTable;
    public Animator? mWarning;

    /// <summary>What the number counts: one object for each <see cref="LimitType"/>.</summary>
    public List<Node> mLimitNames = [];

    private LimitType limitType;

    /// <summary>1 while it warns.</summary>
    private int mAniIndex;

    /// <summary>Whether the goals are met: then what is left is won, and no reason to hurry.</summary>
    public bool IsWon
    {
        get;
        set
        {
            field = value;
            if (value)
                Warn(0);
        }
    }

    protected override void OnCreate() => SetLimitSprite(-1);

    protected override void OnEnable() => mAniIndex = 0;

    public void SetLimitType(LimitType type)
    {
        limitType = type;
        mLimitNames.ShowGroupArrayObject((int)type);
    }

    public void SetLimit(int amount)
    {
        Warn(!IsWon && amount > 0 && amount <= (limitType == LimitType.Time ? LastSeconds : LastMoves) ? 1 : 0);
        SetLimitSprite(amount);
    }

    private void Warn(int level)
    {
        if (level == mAniIndex)
            return;

        mAniIndex = level;
        mWarning.Alive()?.SetInt(Warning, level);
        if (level == 1)
            SoundManager.Instance.PlaySound(StageSounds.FewLeft);
    }

    private void SetLimitSprite(int amount)
    {
        if (mLimitTextSprite is not [var units, var tens])
            return;

        Show(tens, amount / 10, amount / 10 != 0);
        Show(units, amount % 10, amount % 10 >= 0);
        mLimitTextTable?.Reposition();
    }

    private static void Show(AtlasSprite sprite, int digit, bool shown)
    {
        sprite.Node.Active = shown;
        if (shown)
            sprite.SetSprite(digit.ToString(CultureInfo.InvariantCulture), snap: true);
    }
}
