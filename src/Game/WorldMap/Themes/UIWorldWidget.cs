using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>The lobby's button for a theme that is not shown: it leads there, or to buying it.</summary>
public sealed class UIWorldWidget : Component
{
    /// <summary>The marks of a theme that can't be bought yet, that has drops to collect, and that can be bought.</summary>
    public Node? mLock, mBadge, mBuy;

    /// <summary>Points here when this is the theme to go on with.</summary>
    public Node? mPointer;

    public Widget? mIcon;

    private bool mIsLock, mIsHave;
    private WorldTable mTable;

    private static CachingManager Store => CachingManager.Instance;

    public void SetInfo(WorldTable table)
    {
        mTable = table;
        mIcon.SetSprite(table.icon);
        Refrsh();
    }

    public void Refrsh()
    {
        mIsHave = Store.Worlds.IsHaveWorld(mTable.index);
        mIsLock = !mIsHave && (Store.Stages.GetBestStageNormal() <= mTable.stageLimit || !Store.Worlds.IsComplete(mTable.themeLimit));
        mLock.SetActiveSelf(mIsLock);
        mBuy.SetActiveSelf(!mIsHave && !mIsLock);
        mPointer.SetActiveSelf(mIsHave ? Store.Worlds.CanBuild(mTable.index) : !mIsLock);
        BadgeCheck();
    }

    public void BadgeCheck() =>
        mBadge.SetActiveSelf(Store.Worlds.GetProduceItemList(mTable.index) is not null || Store.Actors.IsActorCreateProduce(mTable.index));

    [Operation]
    public void OnThemeClick()
    {
        if (mIsHave)
            ChangeTheme(mTable.index);
        else
            UIManager.Instance.OpenModalWindow<UIWorldBuyPopup>()?.SetInfo(mTable.index, ChangeTheme);
    }

    /// <summary>This needs no button: all of them are made anew while a theme is bought or changed.</summary>
    public static void ChangeTheme(int theme)
    {
        Store.Worlds.SetLastShowWorld(theme);
        Store.DirtyCaching();
        UILoadThemeFade.Show(FadeOutCallBack, fadeEndCallBack: null);
    }

    private static void FadeOutCallBack()
    {
        UIManager.Instance.FindUIWindow<UIWorldBuyPopup>(active: true)?.InActive();
        UIEvent.Invoke<EventWorldChangeRefrsh>();
        UIEvent.Invoke<EventWorldNaviRefrsh>();
    }
}
