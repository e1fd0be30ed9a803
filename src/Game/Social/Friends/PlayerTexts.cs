using Brambello.Game.Core.Time;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Friends;

/// <summary>How rows and cards word what the server tells of another player.</summary>
public static class PlayerTexts
{
    private const int LastSeenText = 1008012, BeforeFirstStage = 9999;

    public static string LastSeen(long time) =>
        UIUtils.StringFormat(LastSeenText, UIUtils.GetLastTime(TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong - time));

    /// <summary>The number of the stage that follows the best one cleared, which is 0 for none.</summary>
    public static int ReachedStage(int bestCleared) => bestCleared == 0 ? 1 : bestCleared - BeforeFirstStage;
}
