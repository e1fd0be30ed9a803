using Brambello.Game.State.Records;

namespace Brambello.Game.Net;

/// <summary>The server's answer to a login.</summary>
public sealed class RSLoginPacketBody
{
    public short loginType;
    public string uid = "";
    public long userKey;
    public short isJoin;
    public string sessionId = "", pid = "", name = "", timeZone = "";
    /// <summary>Seconds from UTC.</summary>
    public long timeGap;
    public long lastTime;
    public int giftId, giftQty;
    public List<BannerData> banners = [];
    public List<EventMasterData> eventMasters = [];
    public long time, linked;
    public int relogin;
    public string signature = "";

    public bool IsNewAccount() => isJoin == 1;
}
