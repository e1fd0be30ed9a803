using System.Numerics;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage.Skills.Shows;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>The places of a skill's three shows in its directing group.</summary>
public enum SkillDirect { CAST, ACTION, TARGETING }

/// <summary>
/// The step of a fired skill: it chooses its targets, plays up to three shows, lets a booster act, and ends the skill when that is done.
/// </summary>
public abstract class SkillAction : FsmState
{
    private const float QuietMusic = 0.3f;

    private Skill mSkill = null!;
    private SkillDirectingGroupTable? mDirectingGroupTable;

    protected static PuzzleStageManager Session => PuzzleStageManager.Instance;

    protected SkillWappingTable Wrapped => mSkill.mWappingTable;

    protected SkillTable Row => Wrapped.table;

    public void Init(Skill skill)
    {
        mSkill = skill;
        mDirectingGroupTable = GameTableManager.GetNullableData<SkillDirectingGroupTable>(Row.index);
    }

    public override bool OnEnter()
    {
        if (!base.OnEnter())
            return false;

        Session.CurrentPhaseBoard?.InitConsecutiveCascades();
        InitOperationData();
        CastingDisplay();
        return true;
    }

    /// <summary>Gives the stage its input back, also when the step was never entered. A show that was cut short gives back the music too.</summary>
    public override bool OnExit()
    {
        Session.OnChangedBoostMode(BoosterModeType.ActionExit);
        if (IsEnter)
            SoundManager.Instance.SetBGMVolume(1);
        return base.OnExit();
    }

    /// <summary>Chooses the targets.</summary>
    protected abstract void InitOperationData();

    /// <summary>Acts, and calls <see cref="Complete"/> at the end.</summary>
    protected abstract void OnOperationCallback(PuzzleBoard board);

    /// <summary>Called when the action's show is about to play.</summary>
    protected virtual void OnDirectingSuccess(UISkillDirectingWindow window) { }

    /// <summary>
    /// Ends the skill and saves the stage. The item was spent on disk before it acted, and where the board has nothing to settle, no move would save
    /// its effect.
    /// </summary>
    protected void Complete()
    {
        mSkill.ChangeState(SkillState.None);
        if (Session.IsSkillActionAble())
            CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
    }

    /// <summary>Marks what the booster is about to touch, and then lets it begin with its sound.</summary>
    protected void TargetingDisplay(IEnumerable<Tile> tiles, Action resolve)
    {
        if (OpenShow<UISkillTargetingWindow>(SkillDirect.TARGETING, Begin) is not { } window)
        {
            SoundManager.Instance.SetBGMVolume(1);
            Begin();
            return;
        }

        List<Vector3> places = [.. tiles.Where(static tile => !tile.IsPartition()).Select(static tile => tile.Node.Position)];
        window.SetSkillTabel(DirectingOf(SkillDirect.TARGETING), mDirectingGroupTable?.targetingSound ?? 0, places);
        window.Play();

        void Begin()
        {
            PlayDamageEffectSounde();
            resolve();
        }
    }

    /// <summary>Returns the effect on each piece that the booster hits.</summary>
    protected int GetDamageEffectIndex() => mDirectingGroupTable?.operationEffect ?? 0;

    protected void PlayDamageEffectSounde() => UISkillEventBase.PlaySound(mDirectingGroupTable?.operationSound ?? 0);

    protected int[] GetRandomTileIndex() => SkillTargets.DrawOfType(Wrapped, Row.targetCount, colorCheck: false).Cells();

    protected int[] GetMinMaxTileIndex(bool isMax) => SkillTargets.DrawOfColor(isMax, Row.targetCount, colorCheck: false).Cells();

    private void CastingDisplay()
    {
        SoundManager.Instance.SetBGMVolume(QuietMusic);
        if (OpenShow<UISkillCastingWindow>(SkillDirect.CAST, ActionDisplay) is not { } window)
        {
            ActionDisplay();
            return;
        }

        window.CreateCastingSkill(mSkill.mSKillItemTable, DirectingOf(SkillDirect.CAST));
        window.Play();
    }

    private void ActionDisplay()
    {
        if (OpenShow<UISkillDirectingWindow>(SkillDirect.ACTION, Operate) is not { } window)
        {
            Operate();
            return;
        }

        window.SetSkillTabel(DirectingOf(SkillDirect.ACTION), SkillManager.Instance.GetSkillInputData().ConvertAll(static picked => picked.mTouchPos));
        OnDirectingSuccess(window);
        window.Play();
    }

    private void Operate()
    {
        if (Session.CurrentPhaseBoard is { } board)
            OnOperationCallback(board);
        else
            Complete();
    }

    /// <summary>
    /// Opens a show. Returns null when the skill has none of this kind, or when that of the skill before has not ended: its closing would cut this
    /// one short.
    /// </summary>
    private T? OpenShow<T>(SkillDirect show, Action next) where T : UISkillEventBase
    {
        var windows = UIManager.Instance;
        if (DirectingOf(show) <= 0 || windows.FindUIWindow<T>(active: true) is not null)
            return null;

        var window = windows.OpenModalWindow<T>();
        window?.SetNextShowCallBack(next);
        return window;
    }

    private int DirectingOf(SkillDirect show) => mDirectingGroupTable?.directingGroup?.ElementAtOrDefault((int)show) ?? 0;
}
