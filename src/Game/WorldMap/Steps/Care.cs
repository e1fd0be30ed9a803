using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.WorldMap.Steps;

/// <summary>The care that an animal waits for.</summary>
public enum DebuffNaviType { NONE, WAKE, FOOD, CURE }

/// <summary>Decides which animal the player should see to first.</summary>
public static class Care
{
    /// <summary>The player's pills or food; waking takes nothing.</summary>
    public static long ItemsHeld(DebuffNaviType care) => (care, GameTableManager.Instance.ContentsConf) switch
    {
        (DebuffNaviType.CURE, { } conf) => CachingManager.Instance.Items.GetItemCount(conf.animalCure),
        (DebuffNaviType.FOOD, { } conf) => CachingManager.Instance.Items.GetItemCount(conf.animalFood),
        _ => 0,
    };

    /// <summary>Returns the more urgent care: what the player can give now before what has to be bought, then pain before hunger before sleep.</summary>
    public static DebuffNaviType MoreUrgent(DebuffNaviType one, DebuffNaviType other) =>
        (CanGive(one), (int)one).CompareTo((CanGive(other), (int)other)) >= 0 ? one : other;

    /// <summary>Returns the animal that would take longest to recover by itself, of those that wait for this care.</summary>
    public static Actor? Neediest(IEnumerable<Actor> animals, DebuffNaviType care) => care == DebuffNaviType.NONE
        ? null
        : animals.Where(animal => NeedOf(animal) == care && animal.mStatus?.mRecoveryTime > 0).MaxBy(static animal => animal.mStatus!.mRecoveryTime);

    public static DebuffNaviType NeedOf(Actor animal) => animal.GetAniState() switch
    {
        ActorAniState.PAIN => DebuffNaviType.CURE,
        ActorAniState.HUNGRY => DebuffNaviType.FOOD,
        ActorAniState.SlEEP => DebuffNaviType.WAKE,
        _ => DebuffNaviType.NONE,
    };

    private static bool CanGive(DebuffNaviType care) => care == DebuffNaviType.WAKE || ItemsHeld(care) > 0;
}
