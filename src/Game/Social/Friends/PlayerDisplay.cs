using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Friends;

/// <summary>How rows and cards show what the server tells of another player.</summary>
public static class PlayerDisplay
{
    private const int LastSeenText = 1008012, BeforeFirstStage = 9999;

    /// <summary>A player whose avatar is not known gets a neutral portrait.</summary>
    public static void ShowAvatar(this AtlasSprite? sprite, int avatar) =>
        sprite.SetSprite(GameTableManager.GetNullableData<ItemTable>(avatar)?.icon ?? "portrait_neutral");

    /// <summary>Shows nothing for a player of whom the server knows no time yet.</summary>
    public static void ShowLastSeen(this Label? label, long time) => label.SetText(time == 0 ? "" : UIUtils.StringFormat(LastSeenText, TimeSince(time)));

    public static void ShowStageAfter(this Label? label, int bestCleared) => label.SetNumber(ReachedStage(bestCleared));

    /// <summary>Describes the age of a time on the server's clock, which the game's own time may lag behind.</summary>
    public static string TimeSince(long time) => UIUtils.GetLastTime(Math.Max(0, TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong - time));

    /// <summary>The number of the stage that follows the best one cleared, which is 0 for none.</summary>
    public static int ReachedStage(int bestCleared) => bestCleared == 0 ? 1 : bestCleared - BeforeFirstStage;
}
