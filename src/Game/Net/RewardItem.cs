namespace Brambello.Game.Net;

/// <summary>Something the player got, as the server and the saves tell it.</summary>
public struct RewardItem
{
    public short byMail, replaced, lv, exp;
    public int itemId, quantity;
    public long heartRT, total, expire;
}
