using Brambello.Game.State;

namespace Brambello.Game.Net;

/// <summary>The usual ways for a reply's handler to end. Each is a success for code 0.</summary>
public static class ReplyOutcomes
{
    extension<T>(RSPacket<T> reply) where T : PacketBody, new()
    {
        /// <summary>The sender's callback gets the code alone.</summary>
        public RSCallBackData ToCode() => new(reply.code == 0, reply.code);

        /// <summary>The callback also gets the body of a good reply.</summary>
        public RSCallBackData ToBody() => reply.code == 0 ? new(success: true, code: 0, body: reply.body) : reply.ToCode();

        /// <summary>The state takes the sync id of a good reply, and the callback gets it with the body.</summary>
        public RSCallBackData TakeSyncId()
        {
            if (reply.code != 0)
                return reply.ToCode();
            CachingManager.Instance.Sync.UpdateGameCache(reply.GetSyncId());
            return RSCallBackData.OnResponse(reply);
        }
    }
}
