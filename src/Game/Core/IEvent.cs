namespace Brambello.Game.Core;

/// <summary>Marks what an event tells its listeners.</summary>
public interface IEvent;
