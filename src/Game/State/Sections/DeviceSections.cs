using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

// What only this device keeps: the server has it already, or has no use for it.

public sealed class PlayGameInfoCache : GameCacheBase
{
    public long lastGamePlayTime;

    /// <summary>The time zone that the server knows, and the one in use.</summary>
    public string loginTimeZone = "", timeZone = "";

    /// <summary>Seconds that the zone in use is ahead of UTC.</summary>
    public long timeGap;

    /// <summary>When it was chosen.</summary>
    public long timeZoneTime;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref lastGamePlayTime);
        p.Value(ref loginTimeZone);
        p.Value(ref timeZone);
        p.Value(ref timeGap);
        p.Value(ref timeZoneTime);
    }
}

public sealed class MailCache : GameCacheBase
{
    public List<Mail> mails = [];

    /// <summary>Mails whose goods are in this state and not yet in the server's copy. The next upload names them.</summary>
    public List<long> paid = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Records(ref mails);
        p.Numbers(ref paid);
    }
}

public sealed class FriendCache : GameCacheBase
{
    /// <summary>Friends, and those who were asked or who ask.</summary>
    public List<FriendData> friends = [], requests = [], receives = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Records(ref friends);
        p.Records(ref requests);
        p.Records(ref receives);
    }
}

/// <summary>Players who may become friends; its time tells when they were recommended.</summary>
public sealed class FriendRecommendCache : GameCacheBase
{
    public List<FriendData> recommends = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Records(ref recommends);
    }
}
