namespace Brambello.LocalServer.Mailing;

/// <summary>Texts of the game that head the server's mails.</summary>
public static class MailTitles
{
    public const int Present = 2030001, ReturnGift = 2030002, LinkReward = 2030003, Coupon = 2030004;
}
