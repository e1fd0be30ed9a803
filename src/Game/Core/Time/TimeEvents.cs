using Brambello.Engine.Hosting;

namespace Brambello.Game.Core.Time;

/// <summary>An event of the game's clock. Its listeners are told nothing but that it happened.</summary>
public abstract class EventTimeBase
{
    internal EventList<IEvent?> Listeners { get; } = new();
}

/// <summary>A new day began where the player lives.</summary>
public sealed class EventLocalTimeDayChange : EventTimeBase;

/// <summary>A new day began by the server's clock.</summary>
public sealed class EventServerTimeDayChange : EventTimeBase;
