using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Assets;
using Brambello.Game.Tools;

namespace Brambello.Game.Tests.Tools;

public sealed class DeveloperToolTests : AssetTest
{
    [Fact]
    public void The_frame_rate_is_smoothed_and_stands_still_with_the_game()
    {
        Run.Set(new AppInfo("1.2.3"));
        var logger = new FpsLogger(new());
        for (int i = 0; i < 200; i++)
            logger.Update(1 / 60f);
        Assert.Equal("60 fps \r\nv1.2.3 (dev) \r\n", logger.CurrentText());
        logger.Update(0);
        logger.Update(1 / 30f);
        Assert.StartsWith("55 fps", logger.CurrentText());
        Assert.Same(logger.CurrentText(), logger.CurrentText());
    }

    [Theory]
    [InlineData("", "레벨을 변경한다")]
    [InlineData(" 0", "[0 ~ 30]")]
    [InlineData(" abc", "[0 ~ 30]")]
    [InlineData(" 31", "[0 ~ 30]")]
    [InlineData(" 30", "[30]")]
    public void The_stage_command_knows_the_last_stage(string argument, string answer)
    {
        Pack("tables", ("tables/config_BE.csv", "index,keyword,value\n1,maxStageLv,30\n"));
        Bundles.LoadFileAssetBundle("tables");
        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        LobbySceneConsole.RegisterCommands();
        Assert.Contains(answer, ConsoleCommands.Instance.Execute(LobbySceneConsole.CHANGE_STAGE_LEVEL + argument));
        LobbySceneConsole.UnRegisterCommands();
        Assert.Equal("", ConsoleCommands.Instance.Execute(LobbySceneConsole.CHANGE_STAGE_LEVEL));
    }

    [Fact]
    public void The_console_shows_what_it_is_told_once_it_has_a_window()
    {
        var console = ConsoleManager.Instance;
        console.Initialize();
        console.Output("lost");

        OpenBuiltIn(("UI/Console Root", "<group/>"));
        SceneWorld.Builder.Classes = new(typeof(SceneWorld).Assembly, typeof(ConsoleManager).Assembly);
        console.Initialize();
        var controller = console.Node.ChildAt(0).Add<ConsoleController>();

        console.Output("stage {0}", 7);
        console.OutputColor(new(1, 0, 0), "red");
        Assert.Equal(["stage 7", "<color=#FF0000FF>red</color>"], controller.Lines);

        Assert.Contains("정리", ConsoleCommands.Instance.Execute("콘솔정리"));
        Assert.Empty(controller.Lines);
        SceneWorld.Frame(1 / 60.0);
        Assert.Empty(Errors);
    }
}
