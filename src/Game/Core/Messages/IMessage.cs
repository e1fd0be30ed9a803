using Brambello.Game.Flow;

namespace Brambello.Game.Core.Messages;

/// <summary>
/// Marks what play tells the game: a stage began, a shop row was bought. Messages are plain values; a copy of each
/// reaches the one handler that changes the player's state.
/// </summary>
public interface IMessage;

public static class MessageExtention
{
    /// <summary>Hands the message over at once. The answer is the handler's verdict where it gives one, else whether anybody handled it.</summary>
    public static bool Send(this IMessage msg) => GameSceneManager.IsInstance() && GameSceneManager.Instance.SendMessage(msg);

    /// <summary>Leaves the message for the next frame in which the scene is not loading.</summary>
    public static void Post(this IMessage msg)
    {
        if (GameSceneManager.IsInstance()) GameSceneManager.Instance.PostMessage(msg);
    }
}
