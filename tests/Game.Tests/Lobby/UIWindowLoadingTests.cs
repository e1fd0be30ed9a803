using Brambello.Engine.Widgets;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Lobby;

public sealed class UIWindowLoadingTests : GameTest
{
    private Label Words => SceneWorld.Find<UIWindowLoading>()!.mPatchLabel!;
    private Label Dots => SceneWorld.Find<UIWindowLoading>()!.mLoadingLabel!;
    private float Bar => SceneWorld.Find<UIWindowLoading>()!.mPatchSlider!.Value;

    public UIWindowLoadingTests()
    {
        Define($"fades/{nameof(UIWindowLoading)}", TemplateOf<UIWindowLoading>());
        BuiltIn["tables/uitemplate.csv"] = Content("tables/system/uitemplate.csv");
        BuiltIn["tables/text_system_en.csv"] = "index,text\n100000095,wait\n100000125,open\n100000126,load\n";
        Begin();
        GameTableManager.Instance.LoadBuiltInTextTable();
    }

    [Fact]
    public void Dots_come_and_go_while_there_is_nothing_to_count()
    {
        UIWindowLoading.SetDownloadProgress(1, 2, 1);
        Assert.True(UIWindowLoading.IsEnded());
        UIWindowLoading.Show();

        List<int> dots = [];
        for (int i = 0; i < 6; i++)
        {
            Seconds(0.3);
            Assert.StartsWith("wait", Dots.Text);
            dots.Add(Dots.Text.Length - "wait".Length);
        }

        Assert.Equal([1, 2, 3, 4, 0, 1], dots);

        UIWindowLoading.End();
        UIWindowLoading.End();
        Assert.True(UIWindowLoading.IsEnded());
    }

    [Fact]
    public void The_bar_counts_files_or_shows_how_much_of_one_has_come()
    {
        UIWindowLoading.Show();
        UIWindowLoading.SetProgressGroupShow();
        UIWindowLoading.SetDownloadProgress(2, 8, 0.3f);
        Assert.Equal(("open", 0.25f), (Words.Text, Bar));
        UIWindowLoading.SetSyncProgress(0.5f);
        Assert.Equal(0.3125f, Bar);

        UIWindowLoading.SetDownloading(true);
        UIWindowLoading.SetDownloadProgress(3, 8, 0.3f);
        Assert.Equal(("load(3/8)", 0.3f), (Words.Text, Bar));
        UIWindowLoading.SetDownloadProgress2(4, 0, 0.5f);
        Assert.Equal(("load(3/8)", 0.5f), (Words.Text, Bar));

        UIWindowLoading.SetDownloading(false);
        UIWindowLoading.SetProgress(0.5f);
        Assert.Equal(0, Bar);
    }
}
