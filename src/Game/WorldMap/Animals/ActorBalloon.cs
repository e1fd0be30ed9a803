/*
 * Turns an animal's animation into an icon over its head, and a tap on that icon into care.
 * SetBalloonShow picks the icon and remembers the need behind it, and OnClickBalloon acts on that
 * remembered need alone. Pain and hunger go through Offer, which checks the stock, asks the player
 * and sends a message before the need ends, while sleep ends at once and costs no item.
 * SingUpActor has to run first, since a tap does nothing without an actor.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Shows an animal's need over its head; a tap on it cures, feeds or wakes the animal.</summary>
public sealed class ActorBalloon : Component
{
    private const int CureQuestion = 1022065, FeedQuestion = 1022066;

    /// <summary>The icons for pain, hunger and sleep, an empty one, and the one for eating.</summary>
    public Node[] mState = [];

    private readonly int mCureItemIndex = GameTableManager.Instance.ContentsConf?.animalCure ?? 0;
    private readonly int mFoodItemIndex = GameTableManager.Instance.ContentsConf?.animalFood ?? 0;
    private Actor? mActor;
    private BalloonState mBalloonState;

    private enum BalloonState { NONE, PAIN, HUNGRY, SlEEP }

    public void SingUpActor(Actor actor)
    {
        mActor = actor;
        SetBalloonShow(ActorAniState.NONE);
    }

    /// <summary>
    /// Eating has an icon but no need, so a tap during the meal does nothing. HUNGRY gives icon 1,
    /// which leaves only mState[1] active; an animation without an icon gives -1 and hides the
    /// whole node.
    /// </summary>
    public void SetBalloonShow(ActorAniState animation)
    {
        (mBalloonState, int icon) = animation switch
        {
            ActorAniState.PAIN => (BalloonState.PAIN, 0),
            ActorAniState.HUNGRY => (BalloonState.HUNGRY, 1),
            ActorAniState.SlEEP => (BalloonState.SlEEP, 2),
            ActorAniState.EAT => (BalloonState.NONE, 4),
            _ => (BalloonState.NONE, -1),
        };
        Node.Active = icon >= 0;
        if (icon >= 0)
            ShowStateBalloon(icon);
    }

    public void ShowStateBalloon(int icon)
    {
        for (int i = 0; i < mState.Length; i++)
            mState[i].Active = i == icon;
    }

    [Operation]
    public void OnClickBalloon()
    {
        switch (mBalloonState)
        {
            case BalloonState.PAIN: OnClickCure(); break;
            case BalloonState.HUNGRY: OnClickFeed(); break;
            case BalloonState.SlEEP: OnClickWakeUp(); break;
        }
    }

    private void OnClickCure() => Offer(mCureItemIndex, CureQuestion, ActorAniState.PAIN);

    private void OnClickFeed() => Offer(mFoodItemIndex, FeedQuestion, ActorAniState.HUNGRY);

    private void OnClickWakeUp() => mActor?.OnDebuffStateClick();

    private void Offer(int item, int question, ActorAniState need)
    {
        if (mActor is not { mStatus: not null } actor)
            return;

        // The shop gets no callback, so after buying the player has to tap the balloon again.
        if (!CachingManager.Instance.Items.IsUseItem(item, 1))
        {
            ShopWindows.LackITemShopOpen(item, maxNeedCount: 1, succesBuyCallBack: null);
            return;
        }

        string description = UIUtils.StringFormat(question, GameTableManager.GetText(actor.GetActorTable().name));
        UIItemUsePopup.OpenPopup(TextId.UseItem, description, item, OnAnswer, SortingLayerType.Middle, LayerInOrderType.Default);

        // The need may end by itself, or the world may go, while the player thinks it over.
        void OnAnswer(DialogButtonClickType answer)
        {
            // The answer counts only while the animal still shows the need that was asked about: a
            // feeding confirmed when it is already in EAT sends nothing.
            if (answer != DialogButtonClickType.Confirm || actor.Destroyed || actor.GetAniState() != need)
                return;

            // The message goes out first, and the need ends only if Send returns true; otherwise
            // the animal keeps its need and its balloon.
            var care = new RequireActorMsg(actor.GetActorTable().index, (int)actor.GetCurrentStateEnum(), item, requireItemCount: 1);
            if (care.Send())
                actor.OnDebuffStateClick();
        }
    }
}
