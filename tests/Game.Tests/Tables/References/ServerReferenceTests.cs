using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Tables.References;

public sealed class ServerReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_server_names_and_offers_exists()
    {
        Load();
        Named<ItemTable>("server/config", TestServer.Content().Settings.presentItem);
        var guilds = TestServer.Content().ServerTable<ComputerGuildTable>(ComputerGuildTable.File).Values;
        bool isOneOpen = guilds.Any(static guild => guild.joinType == 0 && guild.joinLv <= GuildManager.Instance.GetGuildJoinMinLv());
        Check(isOneOpen, "server/computer_guilds: no guild takes the players who have just come to know of guilds");
        foreach (var title in typeof(MailTitles).GetFields())
            Text(title.Name, (int)title.GetRawConstantValue()!);
        Assert.Empty(Faults);
    }
}
