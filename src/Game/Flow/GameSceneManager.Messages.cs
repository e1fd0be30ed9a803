/*
 * Routes each message to the code that acts on it. SendMessage runs OnMessage at once, while
 * PostMessage only queues. The current scene is asked first and can keep a message from its
 * handler; otherwise the switch picks the handler by the message's type. Some cases pass on the
 * handler's own answer and others always answer true, so a sender can rely on false as a refusal
 * only for the former.
 */
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events.Bingo;
using Brambello.Game.Events.Bomb;
using Brambello.Game.Events.Capsule;
using Brambello.Game.Events.Florist;
using Brambello.Game.Events.Fortune;
using Brambello.Game.Events.MagicPot;
using Brambello.Game.Events.Marble;
using Brambello.Game.Events.NightShift;
using Brambello.Game.Events.Race;
using Brambello.Game.Events.Roulette;
using Brambello.Game.Events.Treasure;
using Brambello.Game.Events.Waffle;
using Brambello.Game.Events.Wake;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Social.Friends;
using Brambello.Game.Stage;
using Brambello.Game.WorldMap;

namespace Brambello.Game.Flow;

/// <summary>
/// The message bus. Each handler stands in the folder of what it changes; a message whose handler returns nothing counts as
/// handled whatever became of it.
/// </summary>
public sealed partial class GameSceneManager
{
    public bool SendMessage(IMessage? msg) => OnMessage(msg);

    /// <summary>
    /// Nothing is handled during this call, and the sender gets no answer; use SendMessage where
    /// the result matters.
    /// </summary>
    public void PostMessage(IMessage msg) => mMessageQue.Enqueue(msg);

    /// <summary>Offers the message to the scene, then to its handler. False when nobody took it or the handler refused.</summary>
    public bool OnMessage(IMessage? msg)
    {
        // Without a current scene the comparison is null == true, which is false, so the message
        // goes on to the switch.
        if (mCurScene?.OnMessage(msg) == true)
            return true;

        switch (msg)
        {
            // The answer is true as soon as the change has been asked for; it doesn't tell that
            // the new scene is loaded.
            case ChangeSceneMsg m: ChangeTargetScene(m.sceneType, callback: null); return true;
            case ChangePlayStateMsg m: ChangePlayState(m.stateType); return true;

            // Stages
            case StageStartMsg m: StageCostHandlers.OnStageStartMessage(m); return true;
            // The stage handlers give no answer, so a sender can't learn from the result whether a
            // cost was booked.
            case StageRestartMsg m: StageCostHandlers.OnStageRestartMessage(m); return true;
            case StageContinueMsg m: StageCostHandlers.OnStageContinueMessage(m); return true;
            case SkillItemUseMsg m: StageCostHandlers.OnSkillItemUseMessage(m); return true;
            case UsingSkillItemMsg m: StageCostHandlers.OnUsingSkillItemMessage(m); return true;
            case StageEndMsg m: StageEndHandler.OnStageEndMessage(m); return true;

            // Shops and rewards
            case ShopBuyMsg m: return ShopHandlers.OnShopBuyMessage(m);
            case AvatarGachaMsg m: ShopHandlers.OnAvatarGachaMessage(m); return true;
            case AdGoldDoneMsg m: AdRewardHandlers.OnAdGoldDoneMessage(m); return true;
            // The type alone says everything here, so the case binds no variable and the handler
            // takes no argument.
            case AdStageHeartMsg: AdRewardHandlers.OnAdStageHeartMessage(); return true;
            // The handler's answer is passed on, so the sender can tell a refusal from a booked
            // reward.
            case MissionRewardMsg m: return MissionRewardHandler.OnMissionRewardMessage(m);
            case AttendRewardMsg m: AttendRewardHandler.OnAttendRewardMessage(m); return true;
            case PlayPassRewardMsg m: return PassRewardHandler.OnBattlePassRewardMessage(m);
            case FriendSNSRewardMsg m: FriendRewardHandler.OnFriendSNSRewardMessage(m); return true;

            // Live events
            case EventRunMsg m: return RunEvent.OnEventRunMessage(m);
            case EventBombMsg m: BombEvent.OnEventBombMessage(m); return true;
            case EventRouletteMsg m: RouletteHandlers.OnEventRoulettMessage(m); return true;
            case EventRouletteRewardMsg m: RouletteHandlers.OnEventRoulettRewardMessage(m); return true;
            case EventRouletteAddMsg: RouletteHandlers.OnEventRoulettAddMessage(); return true;
            case EventMarbleMsg m: MarbleHandlers.OnEventMarbleMessage(m); return true;
            case EventMarbleRewardMsg m: MarbleHandlers.OnEventMarbleRewardMessage(m); return true;
            case EventMarbleAddMsg: MarbleHandlers.OnEventMarbleAddMessage(); return true;
            case EventBingoMsg m: BingoHandler.OnEventBingoMessage(m); return true;
            // True even when WakeHandlers finds no record and books nothing.
            case EventWakeMsg m: WakeHandlers.OnEventWakeMessage(m); return true;
            case EventWakeRewardMsg m: WakeHandlers.OnEventWakeRewardMessage(m); return true;
            case EventFortuneMsg m: FortuneHandler.OnEventFortuneMessage(m); return true;
            case EventCapsuleMsg m: CapsuleHandler.OnEventCapsuleMessage(m); return true;
            case EventMagicPotMsg m: MagicPotHandlers.OnEventMagicPotMessage(m); return true;
            case EventMagicPotAddMsg m: MagicPotHandlers.OnEventMagicPotAddMessage(m); return true;
            case EventFloristMsg m: FloristHandler.OnFloristBuyMessage(m); return true;
            case EventTreasureMsg m: TreasureHandler.OnEventTreasureMessage(m); return true;
            // False when the event isn't running, the waffles don't cover the price or no prize
            // was found; the waffles are then untouched.
            case EventWaffleGachaMsg m: return WaffleHandlers.OnEventWaffleGachaMessage(m);
            case EventWaffleRewardMsg m: return WaffleHandlers.OnEventWaffleRewardMessage(m);
            case EventNightShiftQuestRewardMsg m: return NightShiftHandlers.OnEventNightShiftQuestRewardMessage(m);
            case EventNightShiftRewardMsg m: return NightShiftHandlers.OnEventNightShiftRewardMessage(m);

            // The world
            case WorldBuyMsg m: return WorldHandlers.OnBuyWorldMessage(m.worldIndex);
            case GroundBuildingMsg m: return WorldHandlers.OnGroundBuildingMessage(m);
            case DecoBuildingMsg m: return WorldHandlers.OnDecoOpenMessage(m);
            case BuyActorMsg m: return WorldHandlers.OnBuyActorMessage(m);
            case BuildImmediatelyMsg m: return WorldHandlers.OnBuildImmediatelyMessage(m);
            case CreateProduceItemMsg m: return WorldHandlers.OnCreateProduceItemMessage(m);
            // This handler gets only the item, not the whole message, just as the world purchase
            // above gets only its index.
            case AcquireProduceItemMsg m: return WorldHandlers.OnAcquireProduceItemMessage(m.item);
            case RequireActorMsg m: return WorldHandlers.OnRequireActorMessage(m);

            // A null message matches no type and ends here too. A new message type needs a case
            // above, or it is answered with false unless the scene takes it.
            default: return false;
        }
    }

    /// <summary>A scene whose play has ended stays so until it is entered again.</summary>
    private void ChangePlayState(PlayStateType state)
    {
        // The pattern also fails when there is no scene, so the message is then dropped. After
        // End, a change to Idle has no effect here; EnterScene sets Idle directly.
        if (mCurScene is { PlayState: not PlayStateType.End } scene)
            scene.PlayState = state;
    }
}
