using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

public sealed class UserCache : GameCacheBase
{
    public UserTabData user = new();
    public AttendanceCache attend = new();
    public PlayPassCache playPass = new();

    /// <summary>The finished tutorial steps, as in the user record's text.</summary>
    public List<int> tutorialList = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Record(ref user);
        p.Record(ref attend);
        p.Record(ref playPass);
        p.Numbers(ref tutorialList);
    }
}

/// <summary>The player's attendance. Days are numbers like 20240131.</summary>
public sealed class AttendanceCache : GameCacheBase
{
    public int attendCnt, sAttendCnt, lastAttend, lastRewardIndex, lastRewardDate;

    /// <summary>A gift of the login that waits to be shown.</summary>
    public int giftItem, giftCount;

    /// <summary>When the player last did something.</summary>
    public long lastTime;
    public List<int> free = [], paid = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref attendCnt);
        p.Value(ref sAttendCnt);
        p.Value(ref lastAttend);
        p.Value(ref lastRewardIndex);
        p.Value(ref lastRewardDate);
        p.Value(ref giftItem);
        p.Value(ref giftCount);
        p.Value(ref lastTime);
        p.Numbers(ref free);
        p.Numbers(ref paid);
    }

    public void SetAttendCache(AttendTabData? record)
    {
        if (record is null)
            return;

        attendCnt = record.attendCnt;
        sAttendCnt = record.sAttendCnt;
        lastAttend = record.lastAttend;
        lastRewardIndex = record.lastRewardIndex;
        lastRewardDate = record.lastRewardDate;
        lastTime = record.lastTime;
        PlayPassCache.TakeTracks(record.battlePass, ref free, ref paid);
    }
}

/// <summary>The season's pass: the rewards claimed on its free and its paid track.</summary>
public sealed class PlayPassCache : GameCacheBase
{
    /// <summary>Tries at the present stage.</summary>
    public ushort trycnt;

    /// <summary>The month, as 202401.</summary>
    public int season;
    public int lastRewardDate;
    public List<int> free = [], paid = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref trycnt);
        p.Value(ref season);
        p.Value(ref lastRewardDate);
        p.Numbers(ref free);
        p.Numbers(ref paid);
    }

    public void SetPlayPassCache(PlayPassTabData? record)
    {
        if (record is null)
            return;

        trycnt = record.trycnt;
        season = record.season;
        lastRewardDate = record.lastRewardDate;
        TakeTracks(record.playPass, ref free, ref paid);
    }

    internal static void TakeTracks(List<List<int>>? tracks, ref List<int> free, ref List<int> paid)
    {
        if (tracks is [{ } first, ..])
            free = first;
        if (tracks is [_, { } second, ..])
            paid = second;
    }
}
