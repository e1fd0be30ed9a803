using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>The weeks of the challenge and the raid, which game and server must count alike. A season is known by its end.</summary>
/// <param name="Length">The length in seconds.</param>
public readonly record struct Seasons(long Length)
{
    /// <summary>When the first season began.</summary>
    private const long mStartChallengeModeTime = 1604502000;

    private const long mWeekTime = 604800, TestSeason = 600;

    /// <summary>Seasons can be shorter where nobody but testers plays.</summary>
    public static Seasons Of(DomainType domain, ContentsConfiguration? conf)
    {
        if (domain == DomainType.Production)
            return new(mWeekTime);
        return new(conf is { challengeIntervalTime: > 0 } ? conf.challengeIntervalTime : TestSeason);
    }

    /// <summary>The season that runs at a time, counted from 1.</summary>
    public long NumberAt(long time) => time < mStartChallengeModeTime ? 1 : (time - mStartChallengeModeTime) / Length + 1;

    /// <summary>When that season ends.</summary>
    public long EndAt(long time) => NumberAt(time) * Length + mStartChallengeModeTime;
}
