namespace Brambello.Game.WorldMap;

/// <summary>How the player looks at the world: from the lobby, after an animal, or with nothing else on the screen.</summary>
public enum WorldUIUXType { NORMAL_MODE, ACTOR_MODE, SCREEN_SHOT_MODE }

/// <summary>Whether the lobby's widgets lie over the world.</summary>
public enum UILobbyState { SHOW, HIDE }
