using Brambello.Game.Events.Bingo;
using Brambello.Game.Events.Bomb;
using Brambello.Game.Events.Capsule;
using Brambello.Game.Events.Florist;
using Brambello.Game.Events.Fortune;
using Brambello.Game.Events.MagicPot;
using Brambello.Game.Events.Marble;
using Brambello.Game.Events.NightShift;
using Brambello.Game.Events.Race;
using Brambello.Game.Events.Roulette;
using Brambello.Game.Events.Streak;
using Brambello.Game.Events.Treasure;
using Brambello.Game.Events.Waffle;
using Brambello.Game.Events.Wake;
using Brambello.Game.State.Records;

namespace Brambello.Game.Events;

/// <summary>The rules of one kind of event. It holds no state: all that a player has reached is in the record that it is handed.</summary>
/// <param name="lists">The lengths of a new record's lists.</param>
public abstract class LiveEvent(LimitedEvent kind, params int[] lists)
{
    /// <summary>All kinds, in the order in which they count a stage.</summary>
    public static IReadOnlyList<LiveEvent> All { get; } =
    [
        new RouletteEvent(),
        new MarbleEvent(),
        new BombEvent(),
        new FloristEvent(),
        new MagicPotEvent(),
        new TreasureEvent(),
        new WaffleEvent(),
        new NightShiftEvent(),
        new BoosterEvent(),
        new RunEvent(),
        new BingoEvent(),
        new WakeEvent(),
        new FortuneEvent(),
        new CapsuleEvent(),
    ];

    public LimitedEvent Kind => kind;

    /// <summary>The record's first value is the end of the day that it belongs to.</summary>
    public virtual bool Daily => false;

    /// <summary>The game doesn't use it yet.</summary>
    public static LiveEvent? Of(LimitedEvent kind) => All.FirstOrDefault(rules => rules.Kind == kind);

    /// <summary>Finds the rules by the name in a schedule row, whose case doesn't matter.</summary>
    public static LiveEvent? Of(string name) => All.FirstOrDefault(rules => name.Equals(rules.Kind.ToString(), StringComparison.OrdinalIgnoreCase));

    /// <summary>Appends the lists that a record lacks, and pads its short ones with zeros.</summary>
    public void FillUp(EventApiData record)
    {
        record.SetEventDetailedData(lists.Length);
        foreach (var (values, length) in record.data.Zip(lists))
            while (values.Count < length)
                values.Add(0);
    }

    /// <summary>Sets what is not 0 in a new record.</summary>
    public virtual void Begin(EventApiData record, EventMasterData row) { }

    /// <summary>Resets the day's values. The record has its new day end already.</summary>
    public virtual void NewDay(EventApiData record, EventMasterData row) { }

    /// <summary>Ends every check of a record: restores what follows from the tables or from the record itself.</summary>
    public virtual void Mend(EventApiData record) { }

    /// <summary>False when nothing is left to be won, so that the lobby shows no button.</summary>
    public virtual bool IsActive(EventApiData? record) => true;

    public virtual bool Badge(EventApiData record, EventMasterData row) => false;

    /// <summary>Counts a stage that has ended. One that was restarted counts as lost.</summary>
    public virtual void StageEnd(EventApiData record, bool won) { }

    public abstract void Open();
}
