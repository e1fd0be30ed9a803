using Brambello.Game.Daily.Quests;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Daily.Quests;

public sealed class FirstMissionsTests() : WholeGameTest("FirstScene")
{
    [Fact]
    public void Before_they_open_the_window_tells_which_stage_opens_them()
    {
        Play(ToLobby);
        var window = UIManager.Instance.OpenModalWindow<UIWindowQuest>()!;
        Assert.Equal((true, UIUtils.StringFormat(2060037, 3)), (window.mGateNote!.Active, window.mGateText!.Text));

        CachingManager.Instance.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
        window.SetInfo(null);
        Assert.False(window.mGateNote.Active);
    }

    [Fact]
    public void The_visit_in_which_the_missions_open_counts_as_coming_by()
    {
        Play($"{ToLobby}\n{ToStage}");
        CachingManager.Instance.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
        Play(GiveUp);

        List<Quest> missions = [];
        QuestManager.Instance.GetMissionQuest(missions, []);
        Assert.True(missions.Single(static mission => mission.Table.subType == QuestSubType.Attend).mCondition.IsClaimable);
    }
}
