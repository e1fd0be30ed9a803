using Brambello.Game.Net;

namespace Brambello.Game.Account;

/// <summary>The account that has a session; empty without one.</summary>
public sealed class AccountInfo
{
    public long userKey, storeId;
    public string pid = "", sessionId = "";

    public void Set(RSLoginPacketBody login) => (userKey, storeId, pid, sessionId) = (login.userKey, login.storeId, login.pid, login.sessionId);

    public void Reset() => (userKey, storeId, pid, sessionId) = (0, 0, "", "");
}
