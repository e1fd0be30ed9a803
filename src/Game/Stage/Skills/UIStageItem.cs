using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Skills;

/// <summary>A button of the stage's item bar. It uses its item, or opens the item's shop when the player has none.</summary>
public sealed class UIStageItem : Component
{
    private const float PulseTime = 0.15f;

    public AtlasSprite? mIcon;
    public Node? mBuyObject;
    public Label? mlabelCnt;
    public Animator? mBuyAni;

    private ItemTable mSkill;

    private long Count => CachingManager.Instance.Items.GetItemCount(mSkill.index);

    public void Set(ItemTable skill)
    {
        mSkill = skill;
        mIcon.SetSprite(skill.icon);
        SkillCountRefresh();
    }

    public void SkillCountRefresh(IEvent? _ = null)
    {
        long count = Count;
        mBuyObject.SetActiveSelf(count < 1);
        mlabelCnt?.Node.Active = count > 0;
        mlabelCnt.SetText($"x{count}");
    }

    [Operation]
    public void OnClickButton()
    {
        var stage = PuzzleStageManager.Instance;
        if (stage.CurrentStageState != StageState.Started || !stage.IsSkillActionAble() || !SkillManager.Instance.CanSkillUse())
            return;

        if (Count < 1)
        {
            ShopWindows.CreateSkillItemShopUI(mSkill, OnBought);
            return;
        }

        Pulse("press");
        SkillManager.Instance.UseSkill(mSkill.index);
    }

    [Operation]
    public void PlaySound(int index) => SoundManager.Instance.PlaySound(index);

    protected override void OnCreate()
    {
        mIcon ??= Node.FindChildComponent<AtlasSprite>("bottom_item_bg/icon_imshi");
        mlabelCnt ??= Node.FindChildComponent<Label>("bottom_item_bg/lbl_count");
        mBuyObject ??= Node.FindChildRecursively("btn_buy");
        this.ListenUntilDestroyed<InGameSkillUseCountRefresh>(SkillCountRefresh);
    }

    private void OnBought()
    {
        Pulse("buy");
        SkillCountRefresh();
    }

    private void Pulse(string parameter)
    {
        mBuyAni.SetBoolEvent(parameter, value: true);
        UIUtils.DelayUnScaledTime(PulseTime, () => mBuyAni.SetBoolEvent(parameter, value: false));
    }
}
