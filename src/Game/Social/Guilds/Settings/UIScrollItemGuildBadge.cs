using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>A cell of the sheet of badges.</summary>
public sealed class UIScrollItemGuildBadge : Component
{
    public AtlasSprite? mBadge;
    public Node? mSelectEquiped;

    private int mIndex;
    private Action<int>? mClickCallBack;

    public void SetInfo(GuildBadgeTable data, Action<int>? clickCallBack, int selectedIndex)
    {
        mIndex = data.index;
        mClickCallBack = clickCallBack;
        mBadge.ShowBadge(mIndex);
        mSelectEquiped.SetActiveSelf(mIndex == selectedIndex);
    }

    [Operation]
    public void OnSelected() => mClickCallBack?.Invoke(mIndex);
}
