using Brambello.Game.Core;
using Brambello.Game.Stage.Skills.Actions;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills;

public enum SkillState { None, Casting, Action }

/// <summary>An item of the stage's bar. It is cast, which may mean aimed, then it acts; its row says how it does both.</summary>
public sealed class Skill
{
    private readonly SkillCasting mCastingState;
    private readonly SkillAction mActionState;
    private SkillState mCurrentState;
    private FsmState? mCurState;

    private Skill(ItemTable item, SkillWappingTable row, SkillAction action)
    {
        mSKillItemTable = item;
        mWappingTable = row;
        mCastingState = CreateCasting(row.table.targetMainType);
        mActionState = action;
        mCastingState.Init(this);
        mActionState.Init(this);
    }

    /// <summary>The item's id, which is also the key of its row.</summary>
    public int mSkillIndex => mSKillItemTable.index;

    public SkillWappingTable mWappingTable { get; }

    public ItemTable mSKillItemTable { get; }

    /// <summary>Creates the skill of an item; returns null for a kind of action that can't be played.</summary>
    public static Skill? Create(ItemTable item, SkillWappingTable row) => CreateAction(row.table.action) is { } action ? new(item, row, action) : null;

    public bool IsSkillUsing() => mCurrentState != SkillState.None;

    /// <summary>Stops whatever it was doing.</summary>
    public void Initialize()
    {
        mCastingState.OnExit();
        mActionState.OnExit();
        ChangeState(SkillState.None);
    }

    /// <summary>The step that is entered may lead on to the next within this call.</summary>
    public void ChangeState(SkillState state)
    {
        if (state == mCurrentState)
            return;

        mCurState?.OnExit();
        mCurrentState = state;
        mCurState = state switch
        {
            SkillState.Casting => mCastingState,
            SkillState.Action => mActionState,
            _ => null,
        };
        if (mCurState is null)
            SkillManager.Instance.ClearInputData();
        else
            mCurState.OnEnter();
    }

    private static SkillCasting CreateCasting(SkillTargetType targeting) => targeting switch
    {
        SkillTargetType.InputId => new SkillCastingInputBlockIndex(),
        SkillTargetType.InputLoc => new SkillCastingInputPosition(),
        SkillTargetType.InputColor => new SkillCastingInputColor(),
        _ => new SkillCastingNone(),
    };

    private static SkillAction? CreateAction(SkillActionType action) => action switch
    {
        SkillActionType.Destroy => new SkillActionDestroy(),
        SkillActionType.Bomb => new SkillActionBomb(),
        SkillActionType.Replace => new SkillActionReplace(),
        SkillActionType.Regen => new SkillActionRegen(),
        SkillActionType.AddTurn => new SkillActionAddTurn(),
        SkillActionType.Lock => new SkillActionShield(),
        _ => null,
    };
}
