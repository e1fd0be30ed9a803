using System.Diagnostics.CodeAnalysis;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Stage.Skills;

/// <summary>Lets the player aim: a tap picks a cell, and a second tap on the same cell fires.</summary>
public abstract class SkillCastingInput : SkillCasting, ISkillCastingInput
{
    private const int NoTargetText = 1200007;
    private const float HintDelay = 1;

    private int mInputCount;
    private UIStageInputLock? mInputLock;
    private SkillInputBase mSkillInput = null!;

    private static SkillManager Skills => SkillManager.Instance;

    public override void Init(Skill skill)
    {
        base.Init(skill);
        var row = skill.mWappingTable.table;
        mSkillInput = SkillInputBase.For(row);
        mInputCount = row.targetMainType == SkillTargetType.InputLoc ? row.targetCount : 1;
        Skills.ClearInputData();
        EndInput();
    }

    public override bool OnEnter()
    {
        if (!base.OnEnter())
            return false;

        mInputLock = UIManager.Instance.OpenModalWindow<UIStageInputLock>();
        mInputLock?.SetData(mSkill.mWappingTable);
        mInputLock?.SetInputMaxCount(mInputCount);
        mInputLock?.SetSkilCancelCallback(SkillCancel);
        Session.OnChangedBoostMode(BoosterModeType.InputMode, this);
        return true;
    }

    /// <summary>However the aiming ends, the board gets its touches back.</summary>
    public override bool OnExit()
    {
        if (!base.OnExit())
            return false;
        EndInput();
        return true;
    }

    public void OnInput(Tile? tile)
    {
        if (InputDataAvailable(tile) && Session.CurrentPhaseBoard is { } board)
            mInputLock.Alive()?.SelectPreview(mSkillInput.GetExplosionList(board));
    }

    /// <summary>The picked cell is refused too: that is how its second tap is told from a first one.</summary>
    public bool InputAvaliave([NotNullWhen(true)] Tile? tile) => tile is not null
        && mSkillInput.AvailableInput(tile) && !Skills.IsHaveInputData(tile.GetCoord()) && SkillTargets.Allows(mSkill.mWappingTable, tile);

    public bool IsPartitionHighlight() => mSkillInput.IsPartitionHighlight();

    protected override void SkillUse()
    {
        EndInput();
        base.SkillUse();
    }

    /// <summary>Returns true when the tile is the new pick, in place of the one before.</summary>
    private bool InputDataAvailable(Tile? tile)
    {
        if (InputAvaliave(tile))
        {
            Skills.ClearInputData();
            SkillTargets.Pick(tile);
            return true;
        }

        if (tile is not null && Skills.IsHaveInputData(tile.GetCoord()))
            ChangeSkillActionState();
        else
            UIWindowToast.Show(NoTargetText);
        return false;
    }

    private void SkillCancel()
    {
        mInputLock = null;
        mSkill.ChangeState(SkillState.None);
        Session.CurrentPhaseBoard?.CurrentSuggest?.StartSuggestedMatch(HintDelay);
    }

    /// <summary>The picked cells stay, for the action.</summary>
    private void EndInput()
    {
        mInputLock.Alive()?.OnUse();
        mInputLock = null;
        Session.OnChangedBoostMode(BoosterModeType.InputExit);
    }
}

// The player aims all three alike; they differ in what the action takes of the picked piece.

public sealed class SkillCastingInputBlockIndex : SkillCastingInput;

public sealed class SkillCastingInputPosition : SkillCastingInput;

public sealed class SkillCastingInputColor : SkillCastingInput;
