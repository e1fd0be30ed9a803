namespace Brambello.Game.Core;

/// <summary>The data that an event hands to its listeners.</summary>
public interface IEvent;
