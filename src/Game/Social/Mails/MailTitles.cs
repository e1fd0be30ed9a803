namespace Brambello.Game.Social.Mails;

/// <summary>The texts that head the server's mails.</summary>
public static class MailTitles
{
    public const int Present = 2030001, ReturnGift = 2030002, LinkReward = 2030003, Coupon = 2030004;
    public const int Invitation = 2190003, GuildHeart = 2190004, RaidReward = 2190005, RaidRank = 2190006;
}
