using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Gacha;

/// <param name="mCharacterIdnex">The avatar's item id.</param>
/// <param name="mGacha">Whether the avatar was drawn, and not a gift.</param>
public readonly record struct UIWindowGachaResultData(int mCharacterIdnex, bool mGacha, Action? mCloseCallback) : IUIInfoData;

/// <summary>Shows a new avatar. It takes no taps until the avatar has appeared.</summary>
public sealed class UIWindowGachaResult : UIBaseWindow
{
    private const double ShowSeconds = 1.4;

    public AtlasSprite? mSpriteCharacter;
    public Label? mName;

    private Action? mFinish;
    private bool isLocking;

    public static void CreateGachaResult(int index, bool gacha, Action? closeCallback) =>
        UIManager.Instance.OpenModalWindow<UIWindowGachaResult>(new UIWindowGachaResultData(index, gacha, closeCallback));

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        if (data is UIWindowGachaResultData result)
            SetUI(result.mCharacterIdnex, pictureName: "", result.mCloseCallback);
    }

    /// <param name="pictureName">Not used: an avatar is shown by its item's icon.</param>
    public void SetUI(int index, string pictureName, Action? finish)
    {
        mFinish = finish;
        mSpriteCharacter.ShowItem(index);
        if (GameTableManager.GetNullableData<ItemTable>(index) is { } item)
            mName.SetText(GameTableManager.GetText(item.name));
        Start(LockWhileItAppears());
    }

    [Operation]
    public void OnClose()
    {
        if (mIsClose)
            return;
        Once.Take(ref mFinish)?.Invoke();
        Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    protected override void OnDisable()
    {
        if (isLocking)
            Lock(false);
    }

    private IEnumerator<Wait> LockWhileItAppears()
    {
        Lock(true);
        yield return Wait.Real(ShowSeconds);
        Lock(false);
    }

    private void Lock(bool isLocked)
    {
        isLocking = isLocked;
        UIUtils.SetClickLock(isLocked);
    }

    [GallerySample(Seconds = 2)]
    internal static void Sample() => CreateGachaResult(3002, gacha: true, closeCallback: null);
}
