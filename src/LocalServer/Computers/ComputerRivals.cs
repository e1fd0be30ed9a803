using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.LocalServer.Contests;
using Brambello.LocalServer.Guilds;

namespace Brambello.LocalServer.Computers;

/// <summary>The computer players in the rankings. How far each has got follows from its zeal and from how much of the season has passed.</summary>
internal sealed class ComputerRivals(GameServer server)
{
    private const int BattlesOfSeason = 40;

    /// <summary>The steps that somebody tries who plays every day. The hasty get much further.</summary>
    private const int StepsOfSeason = 50;

    /// <summary>A step brings up to three trophies. People who play every day win a little more than two, and get among the first ten or so.</summary>
    private const double TrophiesOfStep = 2.5;

    /// <summary>The part of a boss's health that the most zealous takes in a whole season.</summary>
    private const double SeasonDamage = 0.25;

    /// <summary>The part of a season that they have behind them at its start, so that no ranking is ever empty.</summary>
    private const double HeadStart = 0.15;

    private Seasons Seasons => server.Content.Seasons;

    /// <summary>A season that has ended since their last round is first played to its end, for its ranks are paid.</summary>
    public void Play(long lastRound, long now)
    {
        if (lastRound > 0 && Seasons.EndAt(lastRound) <= now)
            PlayUntil(Seasons.EndAt(lastRound) - 1);
        PlayUntil(now);
    }

    private void PlayUntil(long time)
    {
        long season = Seasons.EndAt(time);
        var keys = Roster.Keys(server);
        foreach (long key in keys)
            server.Trophies.Set(key, season, (int)Math.Round(TrophiesOfStep * StepsOfSeason * Progress(key, since: 0, time)), time);

        var members = keys.Select(server.Members.Find).OfType<Membership>().Where(member => !member.IsApplicant && member.Since <= time);
        foreach (var guild in members.GroupBy(static member => member.Guild))
        {
            var bosses = server.Raids.BossesOf(guild.Key, season);
            Fight(bosses[(int)BossKind.Running], guild, time);
            if (bosses[(int)BossKind.Missed] is { Damage: 0 } missed)
                Fight(missed, guild, time);
        }
    }

    /// <summary>They leave the boss its last point of health.</summary>
    private void Fight(Boss boss, IEnumerable<Membership> members, long time)
    {
        var log = server.Raids.LogOf(boss.Key);
        int hpLeft = boss.HpLeft;
        foreach (var member in members)
        {
            double progress = Progress(member.Account, member.Since, time);
            var done = log.Find(entry => entry.userKey == member.Account) ?? new();
            int damage = Math.Min((int)(boss.Level.bossHP * SeasonDamage * progress) - done.damage, hpLeft - 1);
            if (damage <= 0)
                continue;
            server.Raids.Hit(boss, member.Account, damage, battles: Math.Max((int)Math.Ceiling(BattlesOfSeason * progress) - done.battlecnt, 0));
            hpLeft -= damage;
        }
    }

    /// <summary>From 0 to 1. Each has better and worse weeks, so that the ranks change.</summary>
    private double Progress(long key, long since, long time)
    {
        long start = Math.Max(Seasons.EndAt(time) - Seasons.Length, since);
        double passed = HeadStart + (1 - HeadStart) * (time - start) / Seasons.Length;
        double form = 1 - (key * 7 + Seasons.NumberAt(time) * (key % 5 + 1)) % 11 * 0.03;
        return passed * form * Roster.Players(server).GetValueOrDefault((int)key).zeal / ComputerPlayerTable.MostZeal;
    }
}
