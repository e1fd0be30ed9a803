using Brambello.Game.Core.Packing;

namespace Brambello.Game.Core;

/// <summary>The server's reply: where the game is served from, and whether it is in maintenance.</summary>
public sealed class DomainInfo : IPacked
{
    /// <summary>0 means maintenance until <see cref="endDown"/>.</summary>
    public int state;

    /// <summary>Seconds that a request may take; 0 leaves it to the game.</summary>
    public int timeout;
    public long beginDown;
    public long endDown;

    /// <summary>The game server's host.</summary>
    public string service = "";
    public string apk = "";

    /// <summary>The base address of videos.</summary>
    public string resource = "";
    public List<Version> versions = [];
    public short lastStage;

    public void Pack(ref Packer p)
    {
        p.Value(ref state);
        p.Value(ref timeout);
        p.Value(ref beginDown);
        p.Value(ref endDown);
        p.Value(ref service);
        p.Value(ref apk);
        p.Value(ref resource);
        p.Records(ref versions);
        p.Value(ref lastStage);
    }
}

/// <summary>Where one version of the game finds its content.</summary>
public sealed class Version : IPacked
{
    /// <summary>1 while the store reviews this version.</summary>
    public short isReview;
    public string version = "";
    public string resource = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref isReview);
        p.Value(ref version);
        p.Value(ref resource);
    }
}
