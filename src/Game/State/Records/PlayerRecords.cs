using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

/// <summary>A mail to the player, which may bring an item.</summary>
public struct Mail : IPacked
{
    public short type;
    public int itemId, quantity, gm, title;

    /// <summary>The part of the quantity that counts as bought.</summary>
    public long paidQty;
    public long id, sender, arrived, expire;
    public string content;

    public void Pack(ref Packer p)
    {
        p.Value(ref type);
        p.Value(ref itemId);
        p.Value(ref quantity);
        p.Value(ref gm);
        p.Value(ref title);
        p.Value(ref paidQty);
        p.Value(ref id);
        p.Value(ref sender);
        p.Value(ref arrived);
        p.Value(ref expire);
        p.Value(ref content);
    }
}

/// <summary>Another player: a friend, or one who may become it.</summary>
public sealed class FriendData : IPacked
{
    public short lastStage, hardStage, avatar, buddy, buddyLv;
    public long friendKey, lastTime, time;

    /// <summary>When a heart was last sent to this friend, and when one was last received; 0 for none.</summary>
    public long sent, received;
    public long expire;
    public string name = "";

    /// <summary>The player's id in the social network, 0 for none.</summary>
    public long facebook;

    /// <summary>The player's guild.</summary>
    public long departmentId;
    public short departmentType;

    public void Pack(ref Packer p)
    {
        p.Value(ref lastStage);
        p.Value(ref hardStage);
        p.Value(ref avatar);
        p.Value(ref buddy);
        p.Value(ref buddyLv);
        p.Value(ref friendKey);
        p.Value(ref lastTime);
        p.Value(ref time);
        p.Value(ref sent);
        p.Value(ref received);
        p.Value(ref expire);
        p.Value(ref name);
        p.Value(ref facebook);
        p.Value(ref departmentId);
        p.Value(ref departmentType);
    }
}

/// <summary>A place in the challenge ranking.</summary>
public struct RankData : IPacked
{
    public int rank, trophy, avatar;
    public string name;

    public void Pack(ref Packer p)
    {
        p.Value(ref rank);
        p.Value(ref trophy);
        p.Value(ref avatar);
        p.Value(ref name);
    }
}

/// <summary>A notice in the lobby, shown between its begin and end.</summary>
public sealed class BannerData : IPacked
{
    public string name = "";

    /// <summary>Lower ones come first.</summary>
    public short priority;

    /// <summary>Where the link leads: 0 a page in the game, 1 the browser, 2 a place in the game, 3 the store.</summary>
    public short action;
    public long id, begin, end;
    public string bannerKr = "", bannerJp = "", bannerEn = "", linkKr = "", linkJp = "", linkEn = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Value(ref priority);
        p.Value(ref action);
        p.Value(ref id);
        p.Value(ref begin);
        p.Value(ref end);
        p.Value(ref bannerKr);
        p.Value(ref bannerJp);
        p.Value(ref bannerEn);
        p.Value(ref linkKr);
        p.Value(ref linkJp);
        p.Value(ref linkEn);
    }
}
