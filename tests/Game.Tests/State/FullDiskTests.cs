using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.State;

public sealed class FullDiskTests : GameTest
{
    private sealed class FullDisk : SaveDisk
    {
        protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs) =>
            throw new IOException("No space left.");
    }

    [Theory]
    [InlineData(200, true)]
    [InlineData(201, false)]
    public void The_player_is_asked_once_to_make_room(long freeMiB, bool asked)
    {
        Define("dialog", """<window class="UIWindowDialogCommon" layer="Top"/>""");
        BuiltIn["tables/uitemplate.csv"] = "index,bundle,preloadstate,path\n10001,0,0,ui/templates/dialog.prefab\n";
        Run.Of<TextAssets>().FromArchives = static path => path.EndsWith("config_FE.csv")
            ? Encoding.UTF8.GetBytes("index,keyword,value\n1,checkDisk,200\n") : null;
        Begin();
        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        PlatformServices.Instance.Device = new TestDevice { DiskFree = freeMiB << 20 };
        Run.Set<SaveDisk>(new FullDisk());
        CachingManager.Instance.WriteGameCaching(true);
        CachingManager.Instance.WriteGameCaching(true);
        Assert.Equal(asked ? 1 : 0, Windows.FindUIWindow<UIWindowDialogCommon>(active: true)?.Node.Parent!.ChildCount ?? 0);
        Assert.Equal(2, CachingManager.Instance.LogsCache.savefailLogs.Count);
    }
}
