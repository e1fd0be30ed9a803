using Brambello.Game.Tables;

namespace Brambello.Game.Flow;

public enum GameSceneType { None, StartScene, LoginScene, PatchScene, LobbyScene, StageScene }

/// <summary>The data that a scene is entered with.</summary>
public sealed record StageData
{
    /// <summary>The stage to play; 1 where none is played.</summary>
    public short index { get; init; } = 1;

    public StageModeType mode { get; init; }

    /// <summary>The scene to load: "LoginScene", "LobbyScene", "StageScene".</summary>
    public string sceneName { get; init; } = "";
}
