using Brambello.Game.Net;

namespace Brambello.Game.Account;

/// <summary>The account that has a session; empty without one.</summary>
public sealed class AccountInfo
{
    public long userKey;
    public string pid = "", sessionId = "";

    public void Set(RSLoginPacketBody login) => (userKey, pid, sessionId) = (login.userKey, login.pid, login.sessionId);

    public void Reset() => (userKey, pid, sessionId) = (0, "", "");
}
