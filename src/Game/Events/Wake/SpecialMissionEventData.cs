namespace Brambello.Game.Events.Wake;

public readonly record struct SpecialMission(short id, short grade);

/// <summary>A special mission that charges one battery of the wake event; complete once its prize was drawn.</summary>
public readonly record struct SpecialMissionEventData(SpecialMission mSpecialMission, bool isComplete)
{
    private const int FullGrade = 3;

    public QuestState State => isComplete ? QuestState.Complete : mSpecialMission.grade >= FullGrade ? QuestState.Reward : QuestState.Progress;
}

public enum QuestState { Progress, Reward, Complete }
