/*
 * Keeps one event object per type, which GetEvent looks up by its type argument. RegisterEvents
 * makes new objects, so listeners added to earlier ones are no longer reached through the board;
 * RemoveAllListeners empties the objects but keeps them registered.
 */
namespace Brambello.Game.Puzzle.Board;

public sealed partial class PuzzleBoard
{
    private readonly Dictionary<Type, BoardEvent> eventListeners = [];

    /// <summary>Returns null before the board was initialised.</summary>
    public T? GetEvent<T>() where T : BoardEvent => eventListeners.GetValueOrDefault(typeof(T)) as T;

    private void RegisterEvents()
    {
        eventListeners.Clear();
        ReadOnlySpan<BoardEvent> all =
        [
            new LevelLoadedEvent(), new LevelRearrangeStartEvent(), new LevelRearrangeEndEvent(), new LevelRearrangePostEvent(),
            new LevelLayerLoadedEvent(), new BoardPhaseStarted(), new BoardPhaseEnd(), new TrainRailItemCollect(), new TrainRailBlockSpawn(),
            new GeneratorSpawn(), new DestroyTileEvent(),
        ];
        // Keyed by the concrete type, so asking for the base type finds nothing, and listing a
        // type twice throws.
        foreach (var one in all)
            eventListeners.Add(one.GetType(), one);
    }

    /// <summary>Removes all listeners at the end of the level.</summary>
    private void RemoveAllListeners()
    {
        bucketController = null;
        foreach (var one in eventListeners.Values)
            one.RemoveAllListeners();
    }
}
