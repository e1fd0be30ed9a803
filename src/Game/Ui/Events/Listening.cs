using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;

namespace Brambello.Game.Ui.Events;

/// <summary>Lets windows and widgets listen to events for a time that ends by itself.</summary>
public static class Listening
{
    /// <summary>For <c>OnEnable</c>: the next time that the component is enabled, it listens anew.</summary>
    public static void ListenWhileEnabled<T>(this Component listener, Action<IEvent?> call) where T : UIEventBase, new()
    {
        UIEvent.AddEvent<T>(call);
        listener.WhenDisabled(() => UIEvent.RemoveEvent<T>(call));
    }

    /// <summary>For <c>OnCreate</c>: the component listens while it is hidden, too.</summary>
    public static void ListenUntilDestroyed<T>(this Component listener, Action<IEvent?> call) where T : UIEventBase, new()
    {
        UIEvent.AddEvent<T>(call);
        listener.WhenDestroyed(() => UIEvent.RemoveEvent<T>(call));
    }

    /// <summary>Like <see cref="ListenWhileEnabled"/>, for the events of the game's clock.</summary>
    public static void ListenToTimeWhileEnabled<T>(this Component listener, Action<IEvent?> call) where T : EventTimeBase, new()
    {
        var time = TimeManager.Instance;
        time.AddTimeEvent<T>(call);
        listener.WhenDisabled(() => time.RemoveTimeEvent<T>(call));
    }
}
