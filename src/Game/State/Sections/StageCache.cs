using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

public sealed class StageCache : GameCacheBase
{
    private const short BeforeFirstStage = 10000;

    /// <summary>The highest normal stage that was won; 0 before the first.</summary>
    public short final;
    public short rewardedStage;
    public ChallengeTapData challenge = new();
    public ChallengeData challengeInfo = new();

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref final);
        p.Value(ref rewardedStage);
        p.Record(ref challenge);
        p.Record(ref challengeInfo);
    }

    /// <summary>The player's level: the number of his best stage.</summary>
    public short Lv() => (short)(final >= BeforeFirstStage ? final - BeforeFirstStage : final);
}

/// <summary>The challenge ranking as the server last told it.</summary>
public sealed class ChallengeData : IPacked
{
    public int rank;
    public long rankingChangeTime;

    /// <summary>The best players, and those around this one.</summary>
    public List<RankData> ranking = [], myRanking = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref rank);
        p.Value(ref rankingChangeTime);
        p.Records(ref ranking);
        p.Records(ref myRanking);
    }
}
