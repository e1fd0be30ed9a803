/*
 * Repeats a routine that waits one cycle and then updates the actors' status, until it is stopped
 * or started anew.
 */
using Brambello.Engine.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Time;

/// <summary>The timer of the animals' needs.</summary>
public sealed partial class TimeManager
{
    private Routine? mActorStatusUpdate;

    /// <summary>The first step comes after a whole cycle.</summary>
    public void StartActorStatusUpdateSchedule()
    {
        // Ends an earlier routine first, or two would run and update the actors twice per cycle.
        StopActorStatusUpdateSchedule();
        mActorStatusUpdate = Start(UpdateActorStatus());
    }

    public void StopActorStatusUpdateSchedule() => Stop(mActorStatusUpdate);

    private static IEnumerator<Wait> UpdateActorStatus()
    {
        while (true)
        {
            // Read anew for each wait; 0 when there is no configuration.
            yield return GameTableManager.Instance.ContentsConf?.animalAICycleTime ?? 0;
            CachingManager.Instance.Actors.ActorStatusUpdate();
        }
    }
}
