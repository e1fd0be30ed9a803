using Brambello.Game.Core;

namespace Brambello.Game.State;

/// <summary>The files that keep the player's state.</summary>
public static class GamePlayFile
{
    private const string State = "pinfo.json";

    /// <summary>Whether somebody has played here before.</summary>
    public static bool IsExistCache() => File.Exists(ResourceUtils.ToCacheAssetsPath($"local/{SystemManager.DeviceID}/{State}"));
}
