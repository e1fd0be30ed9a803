/*
 * Holds the rules of the waffle event over the lists of its record. A won stage raises the
 * waffles, and a draw spends them and raises the draws, which open milestones. The popup, the
 * badge and WaffleHandlers share CanDraw and CanClaim, so a change to either rule reaches them
 * together.
 */
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Waffle;

/// <summary>
/// Prize boxes that take the waffles collected on the board. Its lists: the event's end; the waffles held; the draws made; the milestones claimed.
/// </summary>
public sealed class WaffleEvent() : LiveEvent(LimitedEvent.WAFFLE, 1, 1, 1, 0)
{
    /// <summary>
    /// Positions of the lists in the record; list 0 holds the end that Begin writes.
    /// </summary>
    public const int Waffles = 1, Draws = 2, Claimed = 3;

    public static long WafflesOf(EventApiData? record) => record.GetEventValue(Waffles, 0);

    public static long DrawsOf(EventApiData? record) => record.GetEventValue(Draws, 0);

    /// <summary>
    /// Holding exactly the price is enough.
    /// </summary>
    public static bool CanDraw(EventApiData? record, EventWaffleGachaTable box) => WafflesOf(record) >= box.gachaPrice;

    /// <summary>
    /// Draws are compared and not spent. With 12 draws a milestone that asks for 10 is open until
    /// its index stands in the Claimed list.
    /// </summary>
    public static bool CanClaim(EventApiData? record, EventWaffleTable milestone) =>
        DrawsOf(record) >= milestone.requireCount && !record.GetEventFirstArryValueList(Claimed).Contains(milestone.index);

    public override void Begin(EventApiData record, EventMasterData row) => record.SetEventDataValue(0, 0, row.end);

    public override bool Badge(EventApiData record, EventMasterData row) =>
        GameTableManager.Instance.GetWaffleGachaTable().Exists(box => CanDraw(record, box))
        || GameTableManager.Instance.GetWaffleTable().Exists(milestone => CanClaim(record, milestone));

    public override void StageEnd(EventApiData record, bool won)
    {
        if (won)
            record.Raise(Waffles, 0, QuestManager.Instance.GetWaffleCount());
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventWafflePopup>(LimitedEvent.WAFFLE);
}
