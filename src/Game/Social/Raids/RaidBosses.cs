using Brambello.Game.Core.Time;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Raids;

/// <summary>Values that follow from the server's record of a boss.</summary>
public static class RaidBosses
{
    internal const int LevelText = 1002003;

    extension(RaidBossData boss)
    {
        /// <summary>The player took part in its defeat and has not collected for it.</summary>
        public bool IsClaimable => boss is { part: true, result: RaidBossData.Closed, rewarded: false };

        /// <summary>How long it can still be fought, in seconds; 0 when the fight is over.</summary>
        public long SecondsToFight =>
            boss.result == RaidBossData.Closed ? 0 : Math.Max(0, boss.expire - TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong);

        public string LevelLabel => UIUtils.StringFormat(LevelText, boss.lv);

        public string HpLabel => $"{boss.remainHp}/{boss.maxHp}";
    }

    /// <summary>A part of a whole from 0 to 1. A boss that has not appeared yet has no hit points, and any share of nothing is 0.</summary>
    public static float Share(long part, long whole) => whole > 0 ? Math.Clamp((float)part / whole, 0, 1) : 0;

    /// <summary>The same in whole percent, rounded down.</summary>
    public static int Percent(long part, long whole) => whole > 0 ? (int)Math.Clamp(part * 100 / whole, 0, 100) : 0;
}
