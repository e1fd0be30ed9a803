using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Stage.Challenge;

public sealed class RQChallengeInfoBody : PacketBody;

public sealed class RSChallengeInfoBody : PacketBody
{
    public short finalStage;
    public int trophy, rank;

    /// <summary>The time at which the week ends.</summary>
    public long season;
    public List<RankData> top100 = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref finalStage);
        p.Value(ref trophy);
        p.Value(ref rank);
        p.Value(ref season);
        p.Records(ref top100);
    }
}

public sealed class RQChallengeMyRankPacketBody : PacketBody;

public sealed class RSChallengeMyRankPacketBody : PacketBody
{
    /// <summary>The ranks around the player's own.</summary>
    public List<RankData> myRank = [];

    public override void Pack(ref Packer p) => p.Records(ref myRank);
}
