namespace Brambello.Game.Ui;

/// <summary>What the lobby shows by itself.</summary>
public sealed partial class UIManager
{
    /// <summary>Begins the tutorial and the news that await the player in the lobby, one after the other.</summary>
    public void LobbyEnterShowUI() { }
}
