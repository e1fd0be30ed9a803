using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Lobby.Gacha;

/// <summary>Draws, for a ticket, one of the avatars that the player doesn't have yet.</summary>
public sealed class UIWindowGacha : UIWindowCache
{
    public const int Ticket = 950100;

    private const int HasAll = 1009012, HasNoTicket = 1009013;
    private const float DrawSeconds = 2.5f;

    public Animator? mGachaAni;
    public UIGachaAvatarScroll? mGachaAvatarScroll;
    public Label? mLabelTicketCnt;

    private bool mIsGachaAniPlaying;

    private static Items Owned => CachingManager.Instance.Items;

    private static long mGachaItemCount => Owned.GetItemCount(Ticket);

    private static List<AvatarTable> mListAvatar => GameTableManager.Instance.FindTable<AvatarTable>()?.ToList() ?? [];

    /// <summary>The avatars that can still be drawn.</summary>
    private static List<AvatarTable> mGachaList => mListAvatar.FindAll(static avatar => !Owned.IsHaveItem(avatar.index));

    public override void SetInfo(IUIInfoData? data)
    {
        SetDrawing(false);
        ShowIdle();
        mGachaAvatarScroll?.SetAvatarList(mListAvatar);
        base.SetInfo(data);
    }

    [Operation]
    public void OnGachaButtonClick()
    {
        if (mIsClose || mIsGachaAniPlaying)
            return;

        var left = mGachaList;
        if (left.Count == 0)
            UIWindowToast.Show(HasAll);
        else if (mGachaItemCount <= 0)
            UIWindowToast.Show(HasNoTicket);
        else
            Draw(left.GetRandomItem());
    }

    /// <summary>Every avatar that is left has the same chance.</summary>
    [Operation]
    public void OnGachaProbability() => UIManager.Instance.OpenModalWindow<UIGachaProbabilityPopup>()?.SetGachaList(
        mGachaList.ConvertAll(static avatar => new WrappingProbabilityData(avatar.index, itemCount: 1, rating: 1, avatar.name)), combine: false);

    [Operation]
    public void OnClose()
    {
        if (!mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    private void Draw(AvatarTable avatar)
    {
        new AvatarGachaMsg(Ticket, avatar.index).Send();
        UIUtils.SetClickLock(true);
        SetDrawing(true);
        mGachaAvatarScroll.SetActiveSelf(false);
        UIUtils.DelayUnScaledTime(DrawSeconds, () => ShowResult(avatar));
    }

    /// <summary>The game may have left the lobby in the middle of the draw.</summary>
    private void ShowResult(AvatarTable avatar)
    {
        UIUtils.SetClickLock(false);
        if (Destroyed || !Node.Active)
            return;

        if (UIManager.Instance.OpenModalWindow<UIWindowGachaResult>() is { } result)
            result.SetUI(avatar.index, avatar.profileGameImg, ShowIdle);
        else
            ShowIdle();
        SetDrawing(false);
    }

    private void ShowIdle()
    {
        mGachaAvatarScroll.SetActiveSelf(true);
        mLabelTicketCnt.SetText(UIUtils.GetCountComma(mGachaItemCount));
    }

    private void SetDrawing(bool isDrawing)
    {
        mIsGachaAniPlaying = isDrawing;
        mGachaAni?.SetBool("gachaOpen", isDrawing);
    }

    [GallerySample]
    internal static void Sample()
    {
        Owned.AddItem(Ticket, 3);
        LobbyShortcuts.CreateGachaUI();
    }
}
