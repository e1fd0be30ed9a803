using Brambello.Game.Net;

namespace Brambello.Game.State.Sync;

/// <summary>The requests that exchange the state and its logs. Each calls back, also when it can't be sent.</summary>
internal static class StateRequests
{
    extension(WebManager web)
    {
        public void RequestCacheDownloadAll(Action<RSCallBackData> callback) =>
            web.SendPacket<RQCacheDownloadAllPacket, RSCacheDownloadAllPacket>("api/table/get/all", new(), callback, OnResponseDownload, showsError: false);

        public void RequestCacheAllUpload(RQCacheUploadAllPacket state, Action<RSCallBackData> callback) =>
            web.SendPacket<RQCacheUploadAllPacket, RSCacheAllUploadPacket>("api/table/set/all", state, callback, OnResponseState, showsError: false);

        public void RequestCacheChangeUpload(RQCacheChangeUploadPacket changes, Action<RSCallBackData> callback) =>
            web.SendPacket<RQCacheChangeUploadPacket, RSCacheChangeUploadPacket>("api/table/set", changes, callback, OnResponseState, showsError: false);

        public void RequestLogsUpload(RQLogsUploadPacket logs, Action<RSCallBackData> callback) => web.SendPacket<RQLogsUploadPacket, RSLogsUploadPacket>(
            "api/table/log", logs, callback, static (_, reply) => WithoutCode(RSCallBackData.Of(reply)), isCheckUserKey: false, showsError: false);
    }

    private static RSCallBackData OnResponseState<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (RequestErrors.IsAccountError(reply.code))
            RequestErrors.ShowErrorPopup(reply.code);
        return RSCallBackData.Of(reply);
    }

    private static RSCallBackData OnResponseDownload(PacketBody request, RSPacket<RSCacheDownloadAllPacket> reply) =>
        WithoutCode(OnResponseState(request, reply));

    private static RSCallBackData WithoutCode(RSCallBackData data) => data.success ? data : RSCallBackData.GetCallBackData();
}
