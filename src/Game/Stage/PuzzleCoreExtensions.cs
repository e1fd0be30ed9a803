using Brambello.Game.Tables;

namespace Brambello.Game.Stage;

public static class PuzzleCoreExtensions
{
    private const float DefaultBonus = 500, DefaultGrowth = 1.1f;

    /// <summary>Returns what the award bonus gives for its n-th move: for each move more than for the one before.</summary>
    public static int CalcStageClearBonusScore(SystemConfiguration? systemConf, int turnCount)
    {
        float bonus = systemConf is { awardBonusScore: > 0 and var set } ? set : DefaultBonus;
        float growth = systemConf is { awardRatioRevise: > 0 and var ratio } ? ratio : DefaultGrowth;
        return (int)MathF.Round(bonus * MathF.Pow(growth, Math.Max(0, turnCount - 1)), MidpointRounding.AwayFromZero);
    }
}
