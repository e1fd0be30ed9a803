using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Skills;

/// <summary>The items that can be used in the running stage, of which one at most is in use, and the cells that it is aimed at.</summary>
public sealed class SkillManager : Singleton<SkillManager>
{
    private readonly List<Skill> mSkillList = [];
    private readonly List<EventSkillData> mBlockData = [];

    /// <summary>Makes the skills ready for a stage that begins. An item whose row names no action that can be played gets none.</summary>
    public void CreateSkill()
    {
        if (mSkillList.Count == 0)
        {
            var tables = GameTableManager.Instance;
            foreach (var item in tables.GetIngameSkillItemInfos())
                if (tables.GetSkillWappingTable(item.index) is { } row)
                    mSkillList.AddNotNull(Skill.Create(item, row));
        }

        InitializeSkills();
    }

    public void ClearSkill()
    {
        InitializeSkills();
        mSkillList.Clear();
    }

    /// <summary>Begins to use an item, if the stage and the other items allow it.</summary>
    public void UseSkill(int index)
    {
        if (!CanSkillUse() || mSkillList.Find(skill => skill.mSkillIndex == index) is not { } chosen)
            return;
        if (PuzzleStageManager.Instance.IsSkillActionAble())
            chosen.ChangeState(SkillState.Casting);
    }

    public bool CanSkillUse() => !mSkillList.Exists(static skill => skill.IsSkillUsing());

    /// <summary>The picked cells: the list itself, not a copy.</summary>
    public List<EventSkillData> GetSkillInputData() => mBlockData;

    public void AddInputData(EventSkillData data) => mBlockData.Add(data);

    public bool IsHaveInputData(int tileIndex) => mBlockData.Exists(picked => picked.mTileIndex == tileIndex);

    public void ClearInputData() => mBlockData.Clear();

    private void InitializeSkills()
    {
        foreach (var skill in mSkillList)
            skill.Initialize();
    }
}
