using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

/// <summary>The player as others see him, and what he agreed to.</summary>
public sealed class UserTabData : IPacked
{
    public short avatar, friendCnt, snsFriendCnt;

    /// <summary>When the friend lists came, and when friends from a social network last brought a reward.</summary>
    public long friendTime, snsFriendRwd;

    /// <summary>Hearts sent to friends today, and until when that counts.</summary>
    public long hsRefresh;
    public short hsCnt;
    public long freeGacha;

    /// <summary>The finished tutorial steps, with commas between.</summary>
    public string tutorials = "";
    public long firstPay, firstDown;

    /// <summary>The stage that was lost last, and how often again since.</summary>
    public short consDefStage, consDefeats;

    /// <summary>When notifications were allowed, and when those at night were.</summary>
    public long pushAgreed, npushAgreed;
    public long created;
    public string pid = "", name = "";
    public short nameCnt;

    public void Pack(ref Packer p)
    {
        p.Value(ref avatar);
        p.Value(ref friendCnt);
        p.Value(ref snsFriendCnt);
        p.Value(ref friendTime);
        p.Value(ref snsFriendRwd);
        p.Value(ref hsRefresh);
        p.Value(ref hsCnt);
        p.Value(ref freeGacha);
        p.Value(ref tutorials);
        p.Value(ref firstPay);
        p.Value(ref firstDown);
        p.Value(ref consDefStage);
        p.Value(ref consDefeats);
        p.Value(ref pushAgreed);
        p.Value(ref npushAgreed);
        p.Value(ref created);
        p.Value(ref pid);
        p.Value(ref name);
        p.Value(ref nameCnt);
    }

    /// <summary>The server counts friends, names and defeats itself.</summary>
    public bool IsSynced(UserTabData? other) => other is not null && tutorials == other.tutorials
        && (avatar, freeGacha, firstDown, pushAgreed, npushAgreed) == (other.avatar, other.freeGacha, other.firstDown, other.pushAgreed, other.npushAgreed);
}

/// <summary>Attendance as the server has it. Days are numbers like 20240131.</summary>
public sealed class AttendTabData : IPacked
{
    public int attendCnt, sAttendCnt, lastAttend, lastRewardIndex, lastRewardDate;
    public long lastTime;

    /// <summary>The claimed rewards of the free and the paid track.</summary>
    public List<List<int>> battlePass = [];
    public short shipCnt;
    public int shipExpire;

    public void Pack(ref Packer p)
    {
        p.Value(ref attendCnt);
        p.Value(ref sAttendCnt);
        p.Value(ref lastAttend);
        p.Value(ref lastRewardIndex);
        p.Value(ref lastRewardDate);
        p.Value(ref lastTime);
        p.Rows(ref battlePass);
        p.Value(ref shipCnt);
        p.Value(ref shipExpire);
    }

    public bool IsSynced(AttendTabData? other) => other is not null && Claims.AreEqual(battlePass, other.battlePass)
        && (attendCnt, sAttendCnt, lastAttend) == (other.attendCnt, other.sAttendCnt, other.lastAttend)
        && (lastRewardIndex, lastRewardDate, lastTime) == (other.lastRewardIndex, other.lastRewardDate, other.lastTime);
}

/// <summary>The season's pass as the server has it.</summary>
public sealed class PlayPassTabData : IPacked
{
    public ushort trycnt;

    /// <summary>The month, as 202401.</summary>
    public int season;
    public int lastRewardDate;

    /// <inheritdoc cref="AttendTabData.battlePass"/>
    public List<List<int>> playPass = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref trycnt);
        p.Value(ref season);
        p.Value(ref lastRewardDate);
        p.Rows(ref playPass);
    }

    public bool IsSynced(PlayPassTabData? other) => other is not null && Claims.AreEqual(playPass, other.playPass)
        && (trycnt, season, lastRewardDate) == (other.trycnt, other.season, other.lastRewardDate);
}

file static class Claims
{
    public static bool AreEqual(List<List<int>> tracks, List<List<int>> others) =>
        tracks.Count == others.Count && tracks.Zip(others).All(static pair => pair.First.SequenceEqual(pair.Second));
}

/// <summary>How far the player is in this season's challenge.</summary>
public sealed class ChallengeTapData : IPacked
{
    /// <summary>The steps won.</summary>
    public short finalStage;
    public int trophy;

    /// <summary>When the season ends.</summary>
    public long season;

    public void Pack(ref Packer p)
    {
        p.Value(ref finalStage);
        p.Value(ref trophy);
        p.Value(ref season);
    }

    public bool IsSynced(ChallengeTapData? other) =>
        other is not null && (finalStage, trophy, season) == (other.finalStage, other.trophy, other.season);
}
