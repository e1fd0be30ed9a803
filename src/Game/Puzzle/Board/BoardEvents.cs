using Brambello.Engine.Hosting;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// Something that happens on one board: <c>board.GetEvent&lt;BoardPhaseStarted&gt;()?.Add(OnStarted)</c>. When the phase ends or the level is closed,
/// the board forgets all listeners. Only a listener that ends earlier has to remove itself, as pieces do with <c>Tile.Listen</c>.
/// </summary>
public abstract class BoardEvent
{
    public abstract void RemoveAllListeners();
}

public abstract class BoardEvent<T> : BoardEvent
{
    private readonly EventList<T> listeners = new();

    public void Add(Action<T> listener) => listeners.Add(listener);

    public void Remove(Action<T> listener) => listeners.Remove(listener);

    public void Raise(T value) => listeners.Raise(value);

    public override void RemoveAllListeners() => listeners.Clear();
}

public sealed class LevelLoadedEvent : BoardEvent<Level>;

/// <summary>Raised when the board begins to settle, with true after a move of the player.</summary>
public sealed class LevelRearrangeStartEvent : BoardEvent<bool>;

/// <summary>Raised when the board has settled, with true after a move of the player. Here pieces and spawners count moves.</summary>
public sealed class LevelRearrangeEndEvent : BoardEvent<bool>;

/// <summary>Follows <see cref="LevelRearrangeEndEvent"/> with the same value, unless the game is over. Here pieces and spawners act.</summary>
public sealed class LevelRearrangePostEvent : BoardEvent<bool>;

/// <summary>Raised when every piece has its cell, but the level isn't open yet.</summary>
public sealed class LevelLayerLoadedEvent : BoardEvent<Level>;

/// <summary>Raised with the number of the phase, from 1.</summary>
public sealed class BoardPhaseStarted : BoardEvent<int>;

public sealed class BoardPhaseEnd : BoardEvent<PuzzleBoard>;

/// <summary>Raised with the id of the item's object.</summary>
public sealed class TrainRailItemCollect : BoardEvent<int>;

public sealed class TrainRailBlockSpawn : BoardEvent<PuzzleBoard>;

public readonly record struct Generated(int BlockID, int Cell);

/// <summary>Raised when a generator has fired.</summary>
public sealed class GeneratorSpawn : BoardEvent<Generated>;

/// <summary>Raised when a piece is about to leave the board; nothing of it has changed yet.</summary>
public sealed class DestroyTileEvent : BoardEvent<Tile>;
