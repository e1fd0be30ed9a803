using Brambello.Engine.Hosting;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.WorldMap;

/// <summary>The animals that the player owns, and the counters by which their needs grow.</summary>
public sealed class ActorRecords(CachingManager store)
{
    private const int IncrementsRow = 1;

    private WorldCache Cache => store.GameCache.worldCache;

    private static GameTableManager Tables => GameTableManager.Instance;

    /// <summary>The value at which a counter becomes a need.</summary>
    private static int Full => Tables.AccountConf?.animalStateMax ?? 0;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    public void ActorInfoInitialize(AccountConfiguration start)
    {
        foreach (int actor in start.actorInit ?? [])
            SetActorData(actor, badge: true);
    }

    /// <summary>Brings back the animals of all passed steps: the server keeps the steps only.</summary>
    public void ActorWrappingData()
    {
        foreach (int theme in Cache.worlds.Keys)
        {
            int last = store.Worlds.GetCreateInfoIndex(theme, NaviType.ACTOR_BUY);
            foreach (var row in Tables.GetWorldActorList(theme) ?? [])
                if (row.index <= last && GetActorData(row.index) is null)
                    SetActorData(row.index, badge: false);
        }
    }

    public static ActorStatusData CreateActorStatusData(int actor) => new()
    {
        mIndex = actor,
        mPain = GetStateRandomRage(),
        mSleep = GetStateRandomRage(),
        mHungry = GetStateRandomRage(),
        mProduce = GetStateRandomRage(),
        mSpecial1 = GetStateRandomRage(),
        mSpecial2 = GetStateRandomRage(),
        mSpecial3 = GetStateRandomRage(),
    };

    public void SetActorData(int actor, bool badge) => SetActorData(CreateActorStatusData(actor), badge);

    /// <summary>Adds an animal to its theme; one that lives there already keeps its record.</summary>
    /// <param name="badge">Whether a new species is announced.</param>
    public void SetActorData(ActorStatusData? status, bool badge)
    {
        if (status is null || !Tables.FindData<ActorTable>(status.mIndex, out var row))
            return;
        if (GetActorList(GameTableManager.GetActorThemeID(status.mIndex)) is not { } actors)
            return;

        actors.TryAdd(status.mIndex, status);
        if (Cache.actorSpecies.Contains(row.actorModels))
            return;

        Cache.actorSpecies.Add(row.actorModels);
        if (badge)
            UIEvent.BuyActorSpecies = true;
    }

    /// <summary>The live record, which the animal in the world shares.</summary>
    public ActorStatusData? GetActorData(int actor) => GetActorList(GameTableManager.GetActorThemeID(actor))?.GetValueOrDefault(actor);

    /// <summary>Null for a theme that the player doesn't own.</summary>
    public Dictionary<int, ActorStatusData>? GetActorList(int theme) => store.Worlds.GetWorldData(theme)?.actors;

    /// <summary>The game doesn't use it yet.</summary>
    public int GetWorldActorCount(int theme) => GetActorList(theme)?.Count ?? 0;

    /// <summary>The game doesn't use it yet.</summary>
    public static int GetWorldActorCount(List<ActorStatusData>? actors) => actors?.Count ?? 0;

    /// <summary>The number of animals in all themes. The game doesn't use it yet.</summary>
    public int GetActorMaxCount() => Cache.worlds.Values.Sum(static owned => owned.actors.Count);

    /// <summary>Whether an animal of the theme is about to drop something.</summary>
    public bool IsActorCreateProduce(int theme) => GetActorList(theme)?.Values.Any(static status => status.mProduce >= Full) ?? false;

    /// <summary>Draws the value that a counter starts at.</summary>
    public static ushort GetStateRandomRage() =>
        Tables.AccountConf?.animalStateRandom is [var from, var to, ..] ? (ushort)RandomSource.Instance.Next(from, Math.Max(from, to)) : (ushort)0;

    /// <summary>The animals of the shown theme grow hungrier, sleepier and so on by one tick.</summary>
    public void ActorStatusUpdate()
    {
        if (GetActorList(Cache.showWorld) is not { Count: > 0 } actors)
            return;
        if (!Tables.FindData<ActorStatusUpdateTable>(IncrementsRow, out var increments))
            return;

        foreach (var status in actors.Values)
            if (IsAvailableUpdate(status))
                UpdateStatus(status, increments);
        store.DirtyCaching();
    }

    /// <summary>An animal has one need at a time: while a counter is full, all of them stand still.</summary>
    public bool IsAvailableUpdate(ActorStatusData? status)
    {
        if (status is null)
            return false;

        ReadOnlySpan<ushort> counters = [status.mPain, status.mSleep, status.mHungry, status.mProduce, status.mSpecial1, status.mSpecial2, status.mSpecial3];
        foreach (ushort counter in counters)
            if (counter >= Full)
                return false;
        return true;
    }

    /// <summary>Raises the counters in their order, and stops at the first one that overflows.</summary>
    public static void UpdateStatus(ActorStatusData status, in ActorStatusUpdateTable increments)
    {
        int species = Tables.FindNullableData<ActorTable>(status.mIndex)?.actorModels ?? 0;
        var model = Tables.FindNullableData<ActorModelsTable>(species) ?? default;

        if (UpdateMaxStatus(ref status.mPain, increments.sick + model.sickAdd))
            return;
        if (UpdateMaxStatus(ref status.mHungry, increments.hunger + model.hungerAdd))
            return;
        if (UpdateMaxStatus(ref status.mSleep, increments.sleep + model.sleepAdd))
            return;
        if (UpdateMaxStatus(ref status.mProduce, increments.produce))
            return;
        if (UpdateMaxStatus(ref status.mSpecial1, increments.special1))
            return;
        if (UpdateMaxStatus(ref status.mSpecial2, increments.special2))
            return;
        UpdateMaxStatus(ref status.mSpecial3, increments.special3);
    }

    /// <summary>True when the counter would have gone beyond its full value.</summary>
    public static bool UpdateMaxStatus(ref ushort counter, int increment)
    {
        ushort raised = unchecked((ushort)(counter + increment));
        counter = (ushort)Math.Min(raised, Full);
        return raised > Full;
    }

    /// <summary>Clears a need that was served. Care also draws the two other ailments anew, so that none follows at once.</summary>
    public void ResetActorStatusValue(int actor, ActorState state)
    {
        if (GetActorData(actor) is not { } status)
            return;

        if (state == ActorState.PRODUCE)
            status.mProduce = 0;
        if (state is not (ActorState.HUNGRY or ActorState.SLEEP or ActorState.PAIN))
            return;

        status.mRecoveryTime = 0;
        status.mPain = After(ActorState.PAIN);
        status.mHungry = After(ActorState.HUNGRY);
        status.mSleep = After(ActorState.SLEEP);

        ushort After(ActorState need) => need == state ? (ushort)0 : GetStateRandomRage();
    }

    /// <param name="special">0, 1 or 2.</param>
    public void ResetActorSpecialStatusValue(int actor, int special)
    {
        if (GetActorData(actor) is not { } status)
            return;

        switch (special)
        {
            case 0: status.mSpecial1 = 0; break;
            case 1: status.mSpecial2 = 0; break;
            case 2: status.mSpecial3 = 0; break;
        }
    }

    /// <summary>Starts the time after which an ailment ends by itself, unless it runs already.</summary>
    public void SetActorRecoveryTime(int actor)
    {
        if (GetActorData(actor) is { mRecoveryTime: 0 } status)
            status.mRecoveryTime = Now + (Tables.ContentsConf?.animalStateRecoverTime ?? 0);
    }

    public bool IsOverRecoveryTime(int actor) =>
        GetActorData(actor) is not { } status || Now >= status.mRecoveryTime || Calendar.IsAhead(status.mRecoveryTime, Now);
}
