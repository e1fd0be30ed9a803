using Brambello.Engine.Widgets;
using Brambello.Game.Lobby;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.Game.Tests.LocalServer;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Social.Guilds;

/// <summary>A logged-in player who has just come far enough for guilds.</summary>
public abstract class GuildTest : OnlineWindowTest
{
    private int devices;

    protected GuildTest() => WinUpTo(10004);

    protected ContentsConfiguration Conf => Server.Core.Content.ContentsConf;

    protected static GuildManager Guilds => GuildManager.Instance;

    protected static string Text(int id) => GameTableManager.GetText(id);

    protected void WinUpTo(short stage)
    {
        Store.Stages.SetFinalStage(stage);
        Store.WriteGameCaching(changeId: true);
        Game.Upload();
    }

    protected void OpenWindow()
    {
        Shown<UIWindowGuild>()?.InActive();
        LobbyShortcuts.CreateGuildUI();
        Game.Play("until UIWindowGuild\nwait 0.6");
    }

    /// <summary>Founds a guild with approval, which these others have asked to join.</summary>
    protected Visitor[] Lead(int applicants)
    {
        Store.Items.AddItem((int)GoodsType.Gold, Conf.teamMakeCost![1]);
        Assert.True(Game.Ask((web, done) => web.RequestGuildCreate("Moon", "", joinType: 1, joinLv: 5, badge: 1, language: 0, done)).success);
        Visitor[] others = [.. Enumerable.Range(0, applicants).Select(_ => NewVisitor())];
        foreach (var other in others)
        {
            other.Upload(stagesWon: 4);
            other.Join(Guilds.MyGuildID);
        }

        OpenWindow();
        return others;
    }

    /// <summary>Joins the guild of somebody else, who is returned.</summary>
    protected Visitor Follow()
    {
        var leader = NewVisitor();
        long guild = leader.Found("Sun");
        Assert.True(Game.Ask((web, done) => web.RequestGuildRequest(guild, finalStage: 10005, done)).success);
        OpenWindow();
        return leader;
    }

    protected void Write(string input, string text)
    {
        Game.SceneWorld.Find(input)!.Get<TextInput>()!.Value = "";
        Game.Play($"tap {input}\ntype {text}");
    }

    protected Visitor NewVisitor() => new(Server.Core, ++devices, "UTC");
}
