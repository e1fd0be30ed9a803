namespace Brambello.Game.Core;

/// <summary>The server's answer to where the game is served from, and whether it is.</summary>
public sealed class DomainInfo
{
    public int state;
    public int timeout;
    public long beginDown;
    public long endDown;
    /// <summary>The game server's host.</summary>
    public string service = "";
    public string apk = "";
    /// <summary>Where pictures and videos come from.</summary>
    public string resource = "";
    public Version[]? versions;
    public short lastStage;
}

/// <summary>Where one version of the game finds its content.</summary>
public sealed class Version
{
    /// <summary>1 while the store reviews it.</summary>
    public short isReview;
    public string version = "";
    public string resource = "";
}
