using Brambello.Game.Core.Packing;
using Brambello.Game.Net;

namespace Brambello.Game.Social.Guilds;

public enum GuildJoinState { NONE = 1, JOINED, JOINWAIT, FIRED, DEFUSED }

public enum GuildChatType { SYSTEM, MESSAGE, HEART, HEARTHELP }

/// <summary>A guild. The server's paths and fields call it a department.</summary>
public sealed class GuildData : PacketBody
{
    /// <summary>The most characters of a guild's name, and of an introduction, a notice or a message.</summary>
    public const int LongestName = 15, LongestLine = 50;

    /// <summary>0 stands for no guild.</summary>
    public long id;
    public string name = "";
    public short memberCnt;
    public int point, badge;
    public long leader;
    public string leaderName = "";

    /// <summary>The introduction that everybody reads, and the notice above the chat.</summary>
    public string memo = "", notice = "";

    /// <summary>The stage number that an applicant must have reached.</summary>
    public int joinLv;

    /// <summary>0 lets anybody in at once. With any other value the leader approves each applicant.</summary>
    public short joinType;
    public short language;

    public override void Pack(ref Packer p)
    {
        p.Value(ref id);
        p.Value(ref name);
        p.Value(ref memberCnt);
        p.Value(ref point);
        p.Value(ref badge);
        p.Value(ref leader);
        p.Value(ref leaderName);
        p.Value(ref memo);
        p.Value(ref notice);
        p.Value(ref joinLv);
        p.Value(ref joinType);
        p.Value(ref language);
    }
}

/// <summary>A member of a guild, or an applicant.</summary>
public sealed class GuildMemberData : PacketBody
{
    public long userKey;
    public string name = "";

    /// <summary>The avatar.</summary>
    public short charId;
    public long departmentId;
    public int point;

    /// <summary>The id of the best stage that was won, 0 for none.</summary>
    public short finalStage;

    /// <summary>When the player was last seen.</summary>
    public long time;

    /// <summary>A <see cref="GuildJoinState"/>.</summary>
    public short state;

    /// <summary>The leader has ticked this member. It never leaves the device.</summary>
    [NonSerialized]
    public bool isMark;

    public override void Pack(ref Packer p)
    {
        p.Value(ref userKey);
        p.Value(ref name);
        p.Value(ref charId);
        p.Value(ref departmentId);
        p.Value(ref point);
        p.Value(ref finalStage);
        p.Value(ref time);
        p.Value(ref state);
    }
}

/// <summary>A line of a guild's chat.</summary>
public sealed class GuildChatData : PacketBody
{
    public long userKey;
    public string name = "";

    /// <summary>What was written. Lines of any other kind than a message hold a text id in decimal digits.</summary>
    public string msg = "";

    /// <summary>A <see cref="GuildChatType"/>.</summary>
    public int type;
    public long time;
    public short avatar;

    /// <summary>The reader has answered this request for a heart.</summary>
    public bool send;

    /// <summary>Who was helped.</summary>
    public string sendName = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref userKey);
        p.Value(ref name);
        p.Value(ref msg);
        p.Value(ref type);
        p.Value(ref time);
        p.Value(ref avatar);
        p.Value(ref send);
        p.Value(ref sendName);
    }
}
