using Brambello.Engine.Hosting;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Flow;

/// <summary>Random taps, drags and keys, with midnights, cut connections and kills between them.</summary>
public sealed class MonkeyTests : OnlineTest
{
    private const int StepsToTheLobby = 300;

    private readonly List<LogEntry> errors = [];

    public static TheoryData<int> ManySeeds => [.. Enumerable.Range(10, 9)];

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void The_game_survives_a_monkey(int seed) => Play(seed, steps: 300);

    [Theory(Explicit = true)]
    [MemberData(nameof(ManySeeds))]
    public void The_game_survives_a_long_day_of_monkeys(int seed) => Play(seed, steps: 1500);

    private void Play(int seed, int steps)
    {
        Clock.Now += seed * 7 * Day;
        var game = NewAccount(seed % 3);
        var monkey = new Monkey(game, seed);
        var fate = new Random(~seed);
        Restart(game, seed);
        for (int step = 0; step < steps; step++)
        {
            monkey.Act();
            Clock.Now += fate.Next(200) == 0 ? Day : 1;
            if (fate.Next(150) == 0)
                game.Link?.Cut();
            if (fate.Next(400) == 0 || HostSettings.Instance.Quits)
                Restart(game, seed);
            Check(monkey);
        }

        for (int step = 0; !IsInLobby(game, monkey); step++)
        {
            Assert.True(step < StepsToTheLobby, $"No way leads back to the lobby: {Latest(monkey)}");
            if (HostSettings.Instance.Quits)
                Restart(game, seed);
            if (fate.Next(2) == 0)
                monkey.Escape();
            else
                monkey.TapSomething();
            game.Seconds(1);
            Clock.Now++;
        }

        Check(monkey);
        Assert.True(monkey.Windows.Count >= 5, $"The monkey got no further than {string.Join(", ", monkey.Windows)}.");
    }

    /// <param name="age">0 is a new player, 1 is in the middle of the first theme, and 2 has won every stage.</param>
    private TestGame NewAccount(int age)
    {
        if (age == 0)
            return NewGame();

        var game = NewPlayer();
        Store.Stages.SetFinalStage(age == 1 ? (short)10020 : (short)Store.Stages.GetNormalMaxStage());
        Store.Items.AddItem((int)GoodsType.Gold, 3000 * age);
        Store.Items.AddItem((int)GoodsType.Diamond, 300 * age);
        Store.WriteGameCaching(changeId: true);
        game.Upload();
        return game;
    }

    private void Restart(TestGame game, int seed)
    {
        game.StartWholeGame(seed);
        Log.Sink = entry =>
        {
            if (entry.Level == LogLevel.Error)
                errors.Add(entry);
        };
    }

    private void Check(Monkey monkey)
    {
        Assert.True(errors.Count == 0, $"{errors.FirstOrDefault()}\nafter {Latest(monkey)}");
        var held = Store.GameCache.inventoryCache;
        long[] counts = [held.gold.gold, held.diamond.diamond, held.heart.heart, .. held.items.Values.Select(static item => (long)item.quantity)];
        Assert.True(counts.Min() >= 0, $"Something fell below 0 after {Latest(monkey)}");
    }

    private static bool IsInLobby(TestGame game, Monkey monkey) =>
        GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LobbyScene && game.SceneWorld.Find("btn_stage") is { } start && monkey.Reaches(start);

    private static string Latest(Monkey monkey) => string.Join("; ", monkey.Trail.TakeLast(14));
}
