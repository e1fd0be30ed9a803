using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Gacha;

/// <summary>An endless strip of avatars. Its animation moves the cells, and asks for the next avatar for each one that has left the view.</summary>
public sealed class UIGachaAvatarScroll : Component
{
    private const int None = -1;

    public List<UIScrollItemGachaAvatar> mAvatarItems = [];

    private List<AvatarTable> mAvatarList = [];

    /// <summary>The avatar in the first cell.</summary>
    private int mIndex = None;

    public void SetAvatarList(List<AvatarTable> list)
    {
        mAvatarList = list;
        mIndex = list.Count == 0 ? None : RandomSource.Instance.Next(0, list.Count);
        for (int i = 0; i < mAvatarItems.Count; i++)
            Show(i);
    }

    [Operation]
    public void RefrshItem(int cell)
    {
        if (mIndex != None && cell == 0)
            mIndex = (mIndex + mAvatarItems.Count) % mAvatarList.Count;
        Show(cell);
    }

    private void Show(int cell)
    {
        if (mIndex != None && mAvatarItems.IsInOfRange(cell))
            mAvatarItems[cell].SetUI(mAvatarList[(mIndex + cell) % mAvatarList.Count]);
    }
}

public sealed class UIScrollItemGachaAvatar : Component
{
    public AtlasSprite? mSpriteCharacter;

    public void SetUI(AvatarTable avatar) => mSpriteCharacter.ShowItem(avatar.index);
}
