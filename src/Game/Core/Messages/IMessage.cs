using Brambello.Game.Flow;

namespace Brambello.Game.Core.Messages;

/// <summary>A message from play to the rest of the game, such as the start of a stage or a purchase. It is a plain value, and one handler gets it.</summary>
public interface IMessage;

public static class MessageExtention
{
    /// <summary>Sends the message at once. Returns the handler's result where it has one, else whether anybody handled it.</summary>
    public static bool Send(this IMessage msg) => GameSceneManager.IsInstance() && GameSceneManager.Instance.SendMessage(msg);

    /// <summary>Sends the message in the next frame in which the scene isn't loading.</summary>
    public static void Post(this IMessage msg)
    {
        if (GameSceneManager.IsInstance())
            GameSceneManager.Instance.PostMessage(msg);
    }
}
