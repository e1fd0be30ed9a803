using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>Something the player got, as the server and the saves tell it.</summary>
public struct RewardItem : IPacked
{
    public short byMail, replaced, lv, exp;
    public int itemId, quantity;
    public long heartRT, total, expire;

    public void Pack(ref Packer p)
    {
        p.Value(ref byMail);
        p.Value(ref replaced);
        p.Value(ref lv);
        p.Value(ref exp);
        p.Value(ref itemId);
        p.Value(ref quantity);
        p.Value(ref heartRT);
        p.Value(ref total);
        p.Value(ref expire);
    }
}
