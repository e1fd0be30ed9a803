using System.Text;
using Brambello.Engine.Assets;
using Brambello.LocalServer;

namespace Brambello.Game.Tests.LocalServer;

public sealed class ServerContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_table_that_a_spreadsheet_has_saved_keeps_all_its_rows()
    {
        var own = new ArchiveWriter();
        own.Add("config.csv", AssetKind.Text, [.. Encoding.UTF8.Preamble, .. "index,keyword,value\r\n1,mailDays,14\r\n2,presentItem,7\r\n"u8]);
        own.Save(folder + "/server");
        File.WriteAllText(folder + "/resources", "");

        var settings = new ServerContent(folder, "1.0.0").Settings;

        Assert.Equal((14, 7), (settings.mailDays, settings.presentItem));
    }
}
