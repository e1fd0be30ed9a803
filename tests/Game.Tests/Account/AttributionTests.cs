using Brambello.Engine.Hosting;
using Brambello.Game.Account;

namespace Brambello.Game.Tests.Account;

public sealed class AttributionTests : GameTest
{
    private static IEnumerable<string> Sent =>
        Log.Entries.Select(static entry => entry.Text.Split(' ')).Where(static words => words[0] == "Attribution:").Select(static words => words[1]);

    [Theory]
    [InlineData("Production", "a a b Stage_5")]
    [InlineData("Dev", "")]
    public void An_event_for_once_is_left_out_when_it_was_ever_sent(string environment, string sent)
    {
        BuiltIn["game_conf"] = $$"""{"mConnectDomainType": "{{environment}}"}""";
        var attribution = AttributionManager.Instance;
        foreach (bool once in (bool[])[false, true, false])
            attribution.SendEvent("a", once);
        attribution.SendEvent("b", once: true);
        attribution.SendEvent("b", once: true);
        attribution.SendEvent("Stage_", 5);
        Assert.Equal(sent, string.Join(' ', Sent));
    }

    [Fact]
    public void The_fifth_rewarded_ad_is_a_milestone()
    {
        BuiltIn["game_conf"] = """{"mConnectDomainType": "Beta"}""";
        for (int i = 0; i < 6; i++)
            AttributionManager.Instance.SendAdRewardEvent();
        Assert.Equal(["ad_rewarded", "ad_reward_5", "ad_revenue", "ad_view", "ad_rewarded"], Sent.Skip(14));
    }
}
