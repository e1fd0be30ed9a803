using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Friends;

/// <summary>How rows and cards show what the server tells of another player.</summary>
public static class PlayerDisplay
{
    private const int LastSeenText = 1008012, BeforeFirstStage = 9999;

    /// <summary>A player whose avatar is not known gets a neutral portrait.</summary>
    public static void ShowAvatar(this AtlasSprite? sprite, int avatar) =>
        sprite.SetSprite(GameTableManager.GetNullableData<ItemTable>(avatar)?.icon ?? "portrait_neutral");

    public static string LastSeen(long time) =>
        UIUtils.StringFormat(LastSeenText, UIUtils.GetLastTime(TimeManager.Instance.GetCurrentRealTimeAndCurrentTimeLong - time));

    /// <summary>The number of the stage that follows the best one cleared, which is 0 for none.</summary>
    public static int ReachedStage(int bestCleared) => bestCleared == 0 ? 1 : bestCleared - BeforeFirstStage;
}
