using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Friends;

public sealed class RQFriendAllPacketBody : PacketBody;

public sealed class RSFriendAllPacketBody : PacketBody
{
    /// <summary>Friends, those whom the player has asked, and those who ask the player.</summary>
    public List<FriendData> friends = [], requests = [], receives = [];

    /// <summary>When the day of the sent hearts ends.</summary>
    public long hsRefresh;

    /// <summary>Hearts sent today.</summary>
    public short hsCnt;
    public long snsFriendRwd;

    public override void Pack(ref Packer p)
    {
        p.Records(ref friends);
        p.Records(ref requests);
        p.Records(ref receives);
        p.Value(ref hsRefresh);
        p.Value(ref hsCnt);
        p.Value(ref snsFriendRwd);
    }
}

public sealed class RQFriendRecommendPacketBody : PacketBody;

public sealed class RSFriendRecommendPacketBody : PacketBody
{
    public List<FriendData> friends = [];

    public override void Pack(ref Packer p) => p.Records(ref friends);
}

public sealed class RQFriendFindPacketBody : PacketBody
{
    public string name = "";

    public override void Pack(ref Packer p) => p.Value(ref name);
}

public sealed class RSFriendFindPacketBody : PacketBody
{
    public short buddy;
    public long friendKey;
    public string name = "";
    public short lastStage;
    public long lastTime;

    public override void Pack(ref Packer p)
    {
        p.Value(ref buddy);
        p.Value(ref friendKey);
        p.Value(ref name);
        p.Value(ref lastStage);
        p.Value(ref lastTime);
    }
}

public sealed class RQFriendRequestPacketBody : PacketBody
{
    /// <summary>A user key and an id of the social network in decimal digits. One of them is "0".</summary>
    public string friendKey = "", facebook = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref friendKey);
        p.Value(ref facebook);
    }
}

public sealed class RSFriendRequestPacketBody : PacketBody;

public sealed class RQBFriendApprovePacketBody : PacketBody
{
    public string friendKey = "";

    /// <summary>1 accepts, 0 refuses.</summary>
    public short approve;

    public override void Pack(ref Packer p)
    {
        p.Value(ref friendKey);
        p.Value(ref approve);
    }
}

public sealed class RSBFriendApprovePacketBody : PacketBody;

public sealed class RQBFriendDeletePacketBody : PacketBody
{
    public List<string> friends = [];

    public override void Pack(ref Packer p) => p.Texts(ref friends);
}

public sealed class RSBFriendDeletePacketBody : PacketBody;

public sealed class RQBFriendHeartSendPacketBody : PacketBody
{
    /// <summary>"0" stands for all friends.</summary>
    public string friendKey = "";
    public string? facebook;
    public int date;
    public HeartTabData? heart;

    public override void Pack(ref Packer p)
    {
        p.Value(ref friendKey);
        p.TextOrNil(ref facebook);
        p.Value(ref date);
        p.Record(ref heart);
    }
}

public sealed class RSBFriendHeartSendPacketBody : PacketBody
{
    public List<List<long>> bingoEvent = [];

    public override void Pack(ref Packer p) => p.Rows(ref bingoEvent);
}

public sealed class RQFriendHeartReceivePacketBody : PacketBody
{
    public string friendKey = "";
    public string? facebook;
    public int date;

    /// <summary>The player's hearts as they will be afterwards.</summary>
    public HeartTabData? heart;

    public override void Pack(ref Packer p)
    {
        p.Value(ref friendKey);
        p.TextOrNil(ref facebook);
        p.Value(ref date);
        p.Record(ref heart);
    }
}

public sealed class RSFriendHeartReceivePacketBody : PacketBody;

public sealed class RQFriendInfo : PacketBody
{
    public string friendKey = "";

    public override void Pack(ref Packer p) => p.Value(ref friendKey);
}

/// <summary>A player's card.</summary>
public sealed class RSFriendInfo : PacketBody
{
    /// <summary>The introduction and the name of the player's guild.</summary>
    public string memo = "", deptName = "";

    /// <summary>Who has written the introduction.</summary>
    public long deptLeader;
    public int badge;

    /// <summary>The rank in the weekly challenge, 0 for none.</summary>
    public int crank;

    /// <summary>Raid points of all time, and of this season.</summary>
    public int point, spoint;
    public short floor;
    public List<int> floors = [];
    public short hardStage, lastStage;
    public long lastTime;

    public override void Pack(ref Packer p)
    {
        p.Value(ref memo);
        p.Value(ref deptName);
        p.Value(ref deptLeader);
        p.Value(ref badge);
        p.Value(ref crank);
        p.Value(ref point);
        p.Value(ref spoint);
        p.Value(ref floor);
        p.Numbers(ref floors);
        p.Value(ref hardStage);
        p.Value(ref lastStage);
        p.Value(ref lastTime);
    }
}
