using Brambello.Game.Net;
using Brambello.Game.State;

namespace Brambello.Game.Stage.Challenge;

/// <summary>The requests for the weekly challenge's ranking, which they store in the player's state. Each returns whether it was sent.</summary>
public static class ChallengeRequests
{
    private static ChallengeSeason Season => CachingManager.Instance.Challenge;

    extension(WebManager web)
    {
        public bool RequestChallengeLobby(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQChallengeInfoBody, RSChallengeInfoBody>("api/challenge/lobby", new(), callback, OnResponseChallengeLobby);

        public bool RequestChallengeMyRank(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQChallengeMyRankPacketBody, RSChallengeMyRankPacketBody>("api/challenge/myrank", new(), callback, OnResponseChallengeMyRank);
    }

    private static RSCallBackData OnResponseChallengeLobby(RQChallengeInfoBody request, RSPacket<RSChallengeInfoBody> reply)
    {
        if (!reply.IsError())
            Season.SetChallengeInfo(reply.body.season, reply.body.rank, reply.body.top100);
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseChallengeMyRank(RQChallengeMyRankPacketBody request, RSPacket<RSChallengeMyRankPacketBody> reply)
    {
        if (!reply.IsError())
            Season.SetChallengeMyRankInfo(reply.body.myRank);
        return reply.ToCode();
    }
}
