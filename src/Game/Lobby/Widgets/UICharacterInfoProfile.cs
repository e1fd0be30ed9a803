using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>A line about a character, hidden when there is none.</summary>
public sealed class UICharacterInfoProfile : Component
{
    public Label? mDesc;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetDesc(int textId)
    {
        Node.Active = textId > 0;
        if (textId > 0)
            mDesc.SetText(GameTableManager.GetText(textId));
    }
}
