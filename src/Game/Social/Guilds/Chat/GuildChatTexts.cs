namespace Brambello.Game.Social.Guilds.Chat;

/// <summary>The lines about hearts in a guild's chat: ids of texts, which every reader sees in their own language.</summary>
public static class GuildChatTexts
{
    public const string AskForHeart = "1021049", GaveHeart = "1021050";
}
