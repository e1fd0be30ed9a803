using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Skills;

/// <summary>The step from the tap on an item until it is fired. Only firing spends the item.</summary>
public abstract class SkillCasting : FsmState
{
    protected Skill mSkill = null!;

    protected static PuzzleStageManager Session => PuzzleStageManager.Instance;

    public virtual void Init(Skill skill) => mSkill = skill;

    protected void ChangeSkillActionState()
    {
        LogManager.GetLogValue().SkillItemUse(mSkill.mSkillIndex);
        SkillUse();
    }

    /// <summary>Spends and saves the item before it acts: in the other order a player who ended the game in between would keep it.</summary>
    protected virtual void SkillUse()
    {
        Session.OnChangedBoostMode(BoosterModeType.ActionMode);
        new UsingSkillItemMsg(mSkill.mSkillIndex, Session.CurrentStage?.index ?? 0).Send();
        UIEvent.Invoke<InGameSkillUseCountRefresh>();
        mSkill.ChangeState(SkillState.Action);
    }
}

/// <summary>Fires at once: the action finds its own targets.</summary>
public sealed class SkillCastingNone : SkillCasting
{
    public override bool OnEnter()
    {
        if (!base.OnEnter())
            return false;
        ChangeSkillActionState();
        return true;
    }
}
