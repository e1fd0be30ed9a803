using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Tests.Lobby;

public sealed class LobbyPieceTests : WholeGameTest
{
    private const int Gold = 10, Fox = 3001, Whale = 3002, Frog = 3003;

    public LobbyPieceTests() : base("FirstScene") => Play(ToLobby);

    private static CachingManager Store => CachingManager.Instance;

    private T Piece<T>(string template) where T : Component =>
        SceneWorld.Builder.Build(SceneWorld.Templates.Read("sample", $"""<panel><use template="{template}"/></panel>""")!).GetBelow<T>()!;

    [Fact]
    public void A_missions_balloon_shows_its_item_and_turns_golden_when_the_mission_is_done()
    {
        var reward = Piece<UISubMissionReward>("mission_reward");
        (string, int, bool, Color) Look() =>
            (reward.mRewardCnt!.Text, reward.Node.GetAllBelow<UIStandardItem>().Count, reward.mCheck!.Shown && reward.mStarIcon!.Shown, reward.mBalloon!.Color);

        reward.SetInfo(Gold, 30, complete: false);
        Assert.Equal(("x30", 1, false, Color.White), Look());
        reward.SetInfo(Gold, 40, complete: true);
        Assert.Equal(("x40", 1, true, reward.mCompleteBallloon), Look());
        reward.SetInfo(item: -1, 40, complete: false);
        Assert.Equal(("", 0, false, Color.White), Look());
    }

    [Theory]
    [InlineData(Fox, true, false, 1)]
    [InlineData(Whale, false, false, 0.5f)]
    [InlineData(Frog, false, true, 1)]
    public void An_avatars_cell_tells_the_chosen_one_from_those_owned_and_those_to_come(int avatar, bool isChosen, bool isLocked, float alpha)
    {
        Store.Items.AddItem(Fox, 1);
        Store.Items.AddItem(Whale, 1);
        Assert.Equal(Fox, Store.Player.GetStandByAvatar());
        var cell = Piece<UIScrollItemCharacter>("avatar_cell");
        cell.SetUI(GameTableManager.GetNullableData<AvatarTable>(avatar)!.Value);
        Assert.Equal((isChosen, isLocked, alpha), (cell.mSelected!.Shown, cell.mNotHave!.Shown, cell.mRootWidget!.Alpha));
    }

    [Fact]
    public void A_profile_without_a_text_is_hidden_until_it_gets_one()
    {
        const int FoxName = 2003001;
        var profile = Piece<UICharacterInfoProfile>("character_profile");
        profile.SetDesc(0);
        Assert.False(profile.Node.Shown);
        profile.SetDesc(FoxName);
        Assert.Equal((true, GameTableManager.GetText(FoxName)), (profile.Node.Shown, profile.mDesc!.Text));
    }

    [Fact]
    public void The_faces_jump_unlocks_the_clicks_and_opens_the_next_stage()
    {
        var face = Piece<UIFaceAni>("start_face");
        face.mLobby = SceneWorld.Find<UIWindowLobby>();
        UIUtils.SetClickLock(true);
        face.mAni!.SetTrigger("press");
        Play("until UIWindowStageReady 1");
        Assert.False(UIUtils.GetClickLock());
    }

    [Fact]
    public void The_collect_button_bounces_each_time_that_it_is_told_to()
    {
        var animator = Piece<Animator>("collect_button");
        for (int time = 0; time < 2; time++)
        {
            animator.SetInt("state", 1);
            Play("wait 0.1");
            Assert.Equal("bounce", animator.StateName);
            Play("wait 0.5");
            Assert.Equal("rest", animator.StateName);
        }
    }
}
