namespace Brambello.Game.Tests.Economy;

/// <summary>How often somebody plays, and what they are willing to do for rewards.</summary>
/// <param name="Sittings">The hours at which they play each day, and how many stages they try then.</param>
/// <param name="LeastDays">They go on with the weekly challenge until so many days are over.</param>
public sealed record Habits(string Name, (int Hour, int Tries)[] Sittings, int LeastDays, bool WatchesAds)
{
    /// <summary>The player that the game is balanced for. They meet all four weeks of events and take whatever is offered.</summary>
    public static Habits Regular { get; } = new("regular", [(8, 2), (13, 2), (20, 3)], LeastDays: 28, WatchesAds: true);

    /// <summary>The player who has the least gold for each stage: few days bring few daily rewards.</summary>
    public static Habits Hasty { get; } = new("hasty", [(9, 10), (14, 10), (20, 10)], LeastDays: 0, WatchesAds: false);

    /// <summary>The player who has the most gold for each stage.</summary>
    public static Habits Slow { get; } = new("slow", [(19, 4)], LeastDays: 0, WatchesAds: false);

    public static Habits Named(string name) => new[] { Regular, Hasty, Slow }.Single(habits => habits.Name == name);
}
