using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>Adds a task or changes one.</summary>
public sealed class PuzzleSimulatorSettingUI : Component
{
    private const float DisabledAlpha = 90 / 255f;
    private const int UsualCharacter = 100;

    private static readonly Choices<StageStepType> mdisplayedStageRepeatModeOptions =
        new(("단일진행", StageStepType.Single), ("연속진행", StageStepType.Sequence), ("지정진행", StageStepType.Assignment));

    private static readonly Choices<StageModeType> mdisplayedStageModeOptions = new(("노멀", StageModeType.Normal), ("챌린지", StageModeType.Challenge));

    private static readonly Choices<StageLoopType> mdisplayedStageRepeatCountOptions = new(
        ("직접입력", StageLoopType.Custom), ("1,000번", StageLoopType.Thousand), ("2,500번", StageLoopType.TwoThousandFiveHundred),
        ("5,000번", StageLoopType.FiveThousand), ("10,000번", StageLoopType.TenThousand));

    private static readonly Choices<StageLimitTurnType> mdisplayedStageTurnModeOptions =
        new(("할당턴수", StageLimitTurnType.None), ("스테이지턴수", StageLimitTurnType.Limit));

    private static readonly Choices<SkillTimingType> mdisplayedCharacterSkillTimingType =
        new(("즉시시전", SkillTimingType.Default), ("랜덤시전", SkillTimingType.Random), ("제한시전", SkillTimingType.Limited));

    private PuzzleSimulateTask? mModifyTask;

    public PuzzleSimulatorMainUI MainUI = null!;
    public TextInput StartStageInputText = null!, EndStageInputText = null!, AssignmentStageInputInputText = null!;
    public TextInput CustomStageRepeatCountInputText = null!, CharacterIDInputText = null!, CharacterLevelInputText = null!;
    public ChoiceList StageRepeatMode = null!, StageMode = null!, StageRepeatCount = null!, StageTurnMode = null!, CharacterSkillTimingType = null!;
    public UICustomToggleObject CharacterUseToggle = null!;
    public Node mAddBtn = null!, mModifyBtn = null!;

    private StageStepType StepType => mdisplayedStageRepeatModeOptions.Chosen(StageRepeatMode);

    private StageLoopType LoopType => mdisplayedStageRepeatCountOptions.Chosen(StageRepeatCount);

    public void SetModifyTask(PuzzleSimulateTask task)
    {
        mModifyTask = task;
        InitializeModifyTask(task.CurrentProperty);
        ShowButtons(isModifying: true);
    }

    [Operation]
    public void OnChangeStageStep()
    {
        StartStageInputText.Node.Active = StepType != StageStepType.Assignment;
        EndStageInputText.Node.Active = StepType == StageStepType.Sequence;
        AssignmentStageInputInputText.Node.Active = StepType == StageStepType.Assignment;
    }

    [Operation]
    public void OnChangeRepeatCountType()
    {
        var input = CustomStageRepeatCountInputText;
        input.Value = "";
        input.Enabled = LoopType == StageLoopType.Custom;
        input.Get<Widget>()?.Alpha = input.Enabled ? 1 : DisabledAlpha;
    }

    [Operation]
    public void OnCharacterUse() => CharacterUseToggle.Toggle();

    [Operation]
    public void OnClickAddTask()
    {
        var task = new PuzzleSimulateTask();
        if (!TryWrite(task.CurrentProperty))
            return;
        PuzzleSimulator.Instance.mPSimulateTasks.Add(task);
        Close();
    }

    [Operation]
    public void OnClickModifyTask()
    {
        if (mModifyTask is not null && TryWrite(mModifyTask.CurrentProperty))
            Close();
    }

    [Operation]
    public void OnClickClose() => Close();

    public void Close() => MainUI.OnFixCallBack();

    protected override void OnEnable()
    {
        mModifyTask = null;
        mdisplayedStageRepeatModeOptions.Fill(StageRepeatMode, StageStepType.Single);
        mdisplayedStageModeOptions.Fill(StageMode, StageModeType.Normal);
        mdisplayedStageRepeatCountOptions.Fill(StageRepeatCount, StageLoopType.Thousand);
        mdisplayedStageTurnModeOptions.Fill(StageTurnMode, StageLimitTurnType.None);
        mdisplayedCharacterSkillTimingType.Fill(CharacterSkillTimingType, SkillTimingType.Default);
        int[] stages = new PuzzleSimulateProperty().mStageStepRange;
        StartStageInputText.Show(stages[0]);
        EndStageInputText.Show(stages[1]);
        AssignmentStageInputInputText.Value = string.Join(',', stages);
        CharacterUseToggle.SetToggleActive(false);
        ShowCharacter(new() { ID = UsualCharacter });
        ShowButtons(isModifying: false);
    }

    private void InitializeModifyTask(PuzzleSimulateProperty settings)
    {
        mdisplayedStageRepeatModeOptions.Choose(StageRepeatMode, settings.mStageStepType);
        mdisplayedStageModeOptions.Choose(StageMode, settings.mStageModeType);
        mdisplayedStageRepeatCountOptions.Choose(StageRepeatCount, settings.mStageLoopType);
        mdisplayedStageTurnModeOptions.Choose(StageTurnMode, settings.mStageLimitTurnType);

        int[] stages = settings.mStageStepRange;
        if (StepType == StageStepType.Assignment)
            AssignmentStageInputInputText.Value = string.Join(',', stages);
        else
            StartStageInputText.Show(stages[0]);
        if (StepType == StageStepType.Sequence)
            EndStageInputText.Show(stages.ElementAtOrDefault(1));
        if (LoopType == StageLoopType.Custom)
            CustomStageRepeatCountInputText.Show(settings.mStageLoopCount);

        if (settings.mCharSetData is not [var character, ..])
            return;
        CharacterUseToggle.SetToggleActive(true);
        ShowCharacter(character);
    }

    private void ShowCharacter(CharSetData character)
    {
        CharacterIDInputText.Show(character.ID);
        CharacterLevelInputText.Show(character.level);
        mdisplayedCharacterSkillTimingType.Choose(CharacterSkillTimingType, character.skillTiming);
    }

    private void ShowButtons(bool isModifying)
    {
        mAddBtn.Active = !isModifying;
        mModifyBtn.Active = isModifying;
    }

    /// <summary>Without a first stage it returns false and changes nothing.</summary>
    private bool TryWrite(PuzzleSimulateProperty settings)
    {
        int[] before = settings.mStageStepRange;
        int[] stages = StepType switch
        {
            StageStepType.Single => [StartStageInputText.Number(), .. before.Skip(1)],
            StageStepType.Sequence => [StartStageInputText.Number(), EndStageInputText.Number(), .. before.Skip(2)],
            _ => OnAssignStageStep() ?? before,
        };
        if (stages[0] <= 0)
            return false;

        settings.mStageStepType = StepType;
        settings.mStageStepRange = stages;
        settings.mStageModeType = mdisplayedStageModeOptions.Chosen(StageMode);
        settings.mStageLoopType = LoopType;
        settings.mStageLimitTurnType = mdisplayedStageTurnModeOptions.Chosen(StageTurnMode);
        if (LoopType == StageLoopType.Custom)
            settings.mStageLoopCount = CustomStageRepeatCountInputText.Number();
        settings.mCharSetData.Clear();
        if (CharacterUseToggle.mIsActive)
            settings.mCharSetData.Add(ReadCharacter());
        return true;
    }

    /// <summary>The stages that the list input names, each once; null when they are fewer than two.</summary>
    private int[]? OnAssignStageStep()
    {
        int[] stages = [.. AssignmentStageInputInputText.Value.Split(',').Select(NumberInputs.Number).Where(static stage => stage > 0).Distinct()];
        return stages.Length >= 2 ? stages : null;
    }

    private CharSetData ReadCharacter() => new()
    {
        ID = CharacterIDInputText.Number(),
        level = CharacterLevelInputText.Number(),
        skillTiming = mdisplayedCharacterSkillTimingType.Chosen(CharacterSkillTimingType),
    };
}
