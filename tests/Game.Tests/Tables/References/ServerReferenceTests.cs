using Brambello.Game.Tables;
using Brambello.Game.Tests.Online;
using Brambello.LocalServer.Mailing;

namespace Brambello.Game.Tests.Tables.References;

public sealed class ServerReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_servers_mails_name_exists()
    {
        Load();
        Named<ItemTable>("server/config", TestServer.Content().Settings.presentItem);
        foreach (var title in typeof(MailTitles).GetFields()) Text(title.Name, (int)title.GetRawConstantValue()!);
        Assert.Empty(Faults);
    }
}
