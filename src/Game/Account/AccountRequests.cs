using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.State;

namespace Brambello.Game.Account;

/// <summary>The requests that tell the server who plays. Each returns whether it was accepted for sending.</summary>
public static class AccountRequests
{
    private const short Android = 1;

    /// <summary>The result code of a find without identities; no server sends it.</summary>
    private const int NothingToFind = -100000116;

    extension(WebManager web)
    {
        /// <param name="linkAuth">A second identity, which the login links to the account.</param>
        /// <param name="isRetry">Whether the login restores a lost session.</param>
        public bool RequestLogin(AuthUserInfo userAuth, AuthUserInfo? linkAuth, bool isRetry, Action<RSCallBackData>? callback)
        {
            TutorialManager.Instance.InitializeCompleteData();
            var login = new RQLoginPacket
            {
                loginType = (short)userAuth.authType,
                uid = userAuth.userId,
                udid = SystemManager.DeviceID,
                os = RuntimeInformation.OSDescription,
                device = RuntimeInformation.RuntimeIdentifier,
                platform = Android,
                country = LocalNotification.GetNativeCountry(),
                language = LocalNotification.GetNativeLanaguage(),
                timeZone = LocalNotification.GetNativeTimeZone(),
                version = AppInfo.Instance.Version,
                pin = userAuth.uPin,
                adid = SystemManager.AdvertisingID,
                linkType = (short)(linkAuth?.authType ?? LoginType.None),
                linkUid = linkAuth?.userId ?? "",
                lastTime = CachingManager.Instance.Attendance.GetLastGamePlayTime(),
                relogin = isRetry ? 1 : 0,
                lastStore = CachingManager.Instance.Sync.SyncedStore,
                lastStage = CachingManager.Instance.GameCache.stageCache.final,
                saves = CachingManager.Instance.GameCache.inventoryCache.pice.saves,
            };
            return web.SendBarePacket<RQLoginPacket, RSLoginPacketBody>("api/account/login", login, data =>
            {
                web.mRSLogin = data.GetBody<RSLoginPacketBody>();
                ReportLogin(userAuth.authType, data.success);
                callback?.Invoke(data);
            }, OnResponseLogin);
        }

        public bool RequestAccountFind(Action<RSCallBackData>? callback, List<AccountFindReqData> queries)
        {
            foreach (var query in queries.Where(static query => query.loginType == (short)LoginType.DeviceID))
                query.uid = SystemManager.DeviceID;
            if (queries.Count == 0 || queries.Exists(static query => query.uid.Length == 0))
            {
                callback?.Invoke(new(success: false, NothingToFind));
                return true;
            }

            var find = new RQFindLoginPacket { udid = SystemManager.DeviceID, version = AppInfo.Instance.Version, finds = queries };
            return web.SendBarePacket<RQFindLoginPacket, RSFindLoginPacketBody>("api/account/find", find, callback, WithBody);
        }

        public bool RequestAccountLink(string userId, LoginType linkType, Action<RSCallBackData>? callback) =>
            web.RequestAccountLink(linkType, userId, token: null, callback);

        public bool RequestAccountLink(LoginType loginType, string uid, string? token, Action<RSCallBackData>? callback)
        {
            var link = new RQBAccountLinkPacket { link = (short)loginType, token = token, uid = uid, udid = SystemManager.DeviceID };
            return web.SendPacket<RQBAccountLinkPacket, RSBAccountLinkPacketBody>("api/account/link", link, callback);
        }

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestAccountUnlink(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQBAccountUnlinkPacket, RSBAccountUnlinkPacketBody>("api/account/unlink", new(), callback);

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestAccountAll(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQAccountAllPacketBody, RSAccountAllPacketBody>("api/account/all", new(), callback, WithBody);

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestLogOut(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQAccountLogOutPacket, RSAccountLogOutPacket>("api/account/logout", new(), callback);
    }

    private static RSCallBackData OnResponseLogin(RQLoginPacket request, RSPacket<RSLoginPacketBody> reply)
    {
        if (reply.body is { } login && !(Calendar.IsTime(login.time) && Calendar.IsZoneGap(login.timeGap)))
            return RSCallBackData.GetCallBackData();

        bool isRelogin = reply.body is { relogin: 1 };
        if (isRelogin && reply.code == 0 && (reply.body!.isOutdated || CachingManager.Instance.IsAsyncTable(reply.GetSyncId())))
            return new(success: false, (int)ResponseError.ASYNC_CACHE_ID);
        bool isAccepted = reply.code == 0 || (reply.code == (int)ResponseError.ALREADY_DELETE && !isRelogin);
        return isAccepted ? RSCallBackData.OnResponse(reply) : new(success: false, reply.code);
    }

    private static RSCallBackData WithBody<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new() =>
        new(reply.code == 0, reply.code, body: reply.body);

    private static void ReportLogin(LoginType type, bool success)
    {
        string? name = type switch
        {
            LoginType.ID or LoginType.DeviceID => "QuilletIdLogin",
            LoginType.Facebook => "FacebookLogin",
            LoginType.GooglePlay => "GoogleLogin",
            LoginType.AppleLogin => "IosLogin",
            _ => null,
        };
        if (name is not null)
            LogManager.Send("Account", new() { [name] = new(TypeCode.String, success ? "Success" : "False") });
    }
}
