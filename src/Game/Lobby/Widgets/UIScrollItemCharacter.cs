using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>An avatar in a list.</summary>
public sealed class UIScrollItemCharacter : Component
{
    public Widget? mRootWidget;
    public AtlasSprite? mSpriteCharacter;
    public Node? mSelected, mNotHave;

    public AvatarTable mCharacter { get; private set; }

    /// <summary>The game doesn't use it yet.</summary>
    public void SetUI(AvatarTable row)
    {
        mCharacter = row;
        var store = CachingManager.Instance;
        bool isOwned = store.Items.IsUseItem(row.index, 1), isSelected = row.index == store.Player.GetStandByAvatar();
        mNotHave.SetActiveSelf(!isOwned);
        mSelected.SetActiveSelf(isSelected);
        mRootWidget?.Alpha = isOwned && !isSelected ? 0.5f : 1;
        mSpriteCharacter.SetSprite(GameTableManager.GetNullableData<ItemTable>(row.index)?.icon ?? "");
    }
}
