using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Core;

public sealed class LogManagerTests : RunTest
{
    public LogManagerTests() => LogManager.Instance.Initialize();

    private static string[] Events => [.. Log.Entries.Select(e => e.Text).Where(text => text.StartsWith("Event "))];

    private static void Build(string domain) =>
        Run.Of<TextAssets>().BuiltIn = _ => Encoding.UTF8.GetBytes($"{{\"mConnectDomainType\": \"{domain}\"}}");

    [Fact]
    public void A_funnel_step_is_reported_once_for_a_new_player()
    {
        Build("Production");
        LogManager.SendOnce("A00_Start");
        Assert.Empty(Events);
        Assert.True(LocalPrefs.HasKey("A00_Start"));
        LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_NEW_USER, true);
        LogManager.SendOnce("A00_Start");
        LogManager.SendOnce("A00_Start");
        Assert.Equal(["Event A00_Start"], Events);
    }

    [Fact]
    public void A_development_build_reports_nothing_but_marks_the_step()
    {
        Build("Dev");
        LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_NEW_USER, true);
        LogManager.SendOnce("A00_Start");
        Assert.Empty(Events);
        Assert.True(LocalPrefs.GetBoolFromKey("A00_Start", false));
    }

    [Fact]
    public void Only_hearts_and_gold_are_reported()
    {
        Build("Beta");
        LogManager.EventGoodsLogSend(10, 0, "Event");
        LogManager.EventGoodsLogSend(7, 5, "Event");
        LogManager.EventGoodsLogSend(5, 3, "Raid");
        Assert.Equal(["Event HeartGet Raid=3"], Events);
    }

    [Fact]
    public void Counts_of_a_stage()
    {
        var value = LogManager.GetLogValue();
        value.StageLimitAdd(20);
        value.BuyLimitAdd(5);
        value.AdditionalLimitAdd(3);
        value.UseLimitAdd(25);
        Assert.Equal(3, value.GetLeftCount());

        Run.Of<TextAssets>().FromArchives = static path =>
            path == "tables/config_FE.csv"
                ? "index,keyword,value\n1,stagereadyitem,\"{101,102,103}\"\n2,ingamestageitem,\"{201,202,203,204}\""u8.ToArray()
                : null;
        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        foreach (int item in (int[])[102, 102, 203, 204, 999])
            value.SkillItemUse(item);
        Assert.Equal("0.2.0.0.0.1", value.GetSkillItemUseCntConvertString());
    }
}
