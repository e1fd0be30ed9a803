using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Ready;

/// <summary>An item that the player can take along into the stage.</summary>
public sealed class UIStageReadyItem : Component
{
    private const double PressTime = 0.5;
    private const float TickDelay = 0.35f;

    public Node? mObjCheck;
    public AtlasSprite? mIcon, mIconActive;

    /// <summary>What is shown when the player has none of the item, and when he has some.</summary>
    public Node?[] mCountGroup = [];
    public Label? mlabelCnt;
    public Animator? mBuyAni;
    public Color mHaveLabelColor = new(37 / 255f, 121 / 255f, 65 / 255f);

    private ItemTable mSkill;

    /// <summary>The item when it is ticked, else -1.</summary>
    public int CheckedItem => mObjCheck is { Active: true } ? mSkill.index : -1;

    private long Count => CachingManager.Instance.Items.GetItemCount(mSkill.index);

    public void Set(ItemTable skill, bool isReset)
    {
        mSkill = skill;
        mIcon.SetSprite(skill.icon);
        mIconActive.SetSprite(skill.icon);
        ShowCount();
        if (isReset)
            mObjCheck.SetActiveSelf(false);
    }

    [Operation]
    public void OnClickButton()
    {
        if (Count <= 0)
        {
            ShopWindows.LackITemShopOpen(mSkill.index, maxNeedCount: 0, OnBought);
            return;
        }

        if (mBuyAni is not null)
            Start(Press(mBuyAni));
        mObjCheck.SetActiveSelf(CheckedItem < 0);
    }

    /// <summary>Ticks what was bought a moment later, unless the player has ticked it himself or left by then.</summary>
    private void OnBought()
    {
        ShowCount();
        UIUtils.DelayUnScaledTime(TickDelay, () =>
        {
            if (Node.Shown && Count > 0 && CheckedItem < 0)
                OnClickButton();
        });
    }

    private void ShowCount()
    {
        long count = Count;
        mCountGroup.ShowGroupArrayObject(count != 0 ? 1 : 0);
        if (mlabelCnt is null)
            return;
        mlabelCnt.Text = UIUtils.GetCountComma(count);
        mlabelCnt.Color = (count != 0 ? mHaveLabelColor : UIUtils.mLockColor) with { A = mlabelCnt.Color.A };
    }

    /// <summary>Plays the button's animation in real time, since behind the window a stage may stand still.</summary>
    private static IEnumerator<Wait> Press(Animator button)
    {
        button.SetBool("press", false);
        yield return Wait.Frame;
        button.SetBool("press", true);
        yield return Wait.Real(PressTime);
        button.SetBool("press", false);
    }
}
