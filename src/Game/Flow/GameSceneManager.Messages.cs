using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.State.Records;

namespace Brambello.Game.Flow;

/// <summary>
/// The message bus. Each handler stands in the folder of what it changes; a message whose handler has no verdict counts as
/// handled whatever became of it.
/// </summary>
public sealed partial class GameSceneManager
{
    public bool SendMessage(IMessage? msg) => OnMessage(msg);

    public void PostMessage(IMessage msg) => mMessageQue.Enqueue(msg);

    /// <summary>Offers the message to the scene, then to its handler. False when nobody took it or the handler refused.</summary>
    public bool OnMessage(IMessage? msg)
    {
        if (mCurScene?.OnMessage(msg) == true) return true;
        switch (msg)
        {
            case ChangeSceneMsg m: ChangeTargetScene(m.sceneType, null); return true;
            case ChangePlayStateMsg m: ChangePlayState(m.stateType); return true;

            case StageStartMsg m: OnStageStartMessage(m); return true;
            case LoginPlayMsg m: OnLoginPlayMessage(m); return true;
            case StageEndMsg m: OnStageEndMessage(m); return true;
            case StageRestartMsg m: OnStageRestartMessage(m); return true;
            case UsingSkillItemMsg m: OnUsingSkillItemMessage(m); return true;
            case FriendSNSRewardMsg m: OnFriendSNSRewardMessage(m); return true;
            case AdGoldDoneMsg m: OnAdGoldDoneMessage(m); return true;
            case AdStageHeartMsg: OnAdStageHeartMessage(); return true;
            case StageContinueMsg m: OnStageContinueMessage(m); return true;
            case AvatarGachaMsg m: OnAvatarGachaMessage(m); return true;
            case AttendRewardMsg m: OnAttendRewardMessage(m.index); return true;
            case SkillItemUseMsg m: OnSkillItemUseMessage(m); return true;
            case StageClearGachaRewardMsg m: OnStageClearGachaRewardMessage(m); return true;
            case StageStarGhacaRewardMsg m: OnStageStarGachaRewardMessage(m); return true;
            case ShopBuyMsg m: return OnShopBuyMessage(m.shopTableIndex);
            case PlayPassRewardMsg m: return OnBattlePassRewardMessage(m);
            case MissionRewardMsg m: return OnMissionRewardMessage(m.indexArray);

            case EventBombMsg m: OnEventBombMessage(m); return true;
            case EventBingoMsg m: OnEventBingoMessage(m); return true;
            case EventWakeMsg m: OnEventWakeMessage(m); return true;
            case EventWakeRewardMsg m: OnEventWakeRewardMessage(m); return true;
            case EventRouletteMsg m: OnEventRoulettMessage(m); return true;
            case EventRouletteRewardMsg m: OnEventRoulettRewardMessage(m); return true;
            case EventRouletteAddMsg m: OnEventRoulettAddMessage(m.roulette); return true;
            case EventMarbleMsg m: OnEventMarbleMessage(m); return true;
            case EventMarbleRewardMsg m: OnEventMarbleRewardMessage(m); return true;
            case EventMarbleAddMsg m: OnEventMarbleAddMessage(m.dice); return true;
            case EventFortuneMsg m: OnEventFortuneMessage(m); return true;
            case EventCapsuleMsg m: OnEventCapsuleMessage(m); return true;
            case EventMagicPotMsg m: OnEventMagicPotMessage(m); return true;
            case EventMagicPotAddMsg m: OnEventMagicPotAddMessage(m); return true;
            case EventTreasureMsg m: OnEventTreasureMessage(m); return true;
            case EventFloristMsg m: OnFloristBuyMessage(m); return true;
            case EventRunMsg m: return OnEventRunMessage(m);
            case EventWaffleGachaMsg m: return OnEventWaffleGachaMessage(m);
            case EventWaffleRewardMsg m: return OnEventWaffleRewardMessage(m);
            case EventNightShiftQuestRewardMsg m: return OnEventNightShiftQuestRewardMessage(m);
            case EventNightShiftRewardMsg m: return OnEventNightShiftRewardMessage(m);

            case AcquireProduceItemMsg m: OnAcquireProduceItemMessage(m.item); return true;
            case WorldBuyMsg m: return OnBuyWorldMessage(m.worldIndex);
            case GroundBuildingMsg m: return OnGroundBuildingMessage(m);
            case DecoBuildingMsg m: return OnDecoOpenMessage(m);
            case BuildImmediatelyMsg m: return OnBuildImmediatelyMessage(m);
            case CreateProduceItemMsg m: return OnCreateProduceItemMessage(m);
            case BuyActorMsg m: return OnBuyActorMessage(m);
            case RequireActorMsg m: return OnRequireActorMessage(m);
            default: return false;
        }
    }

    /// <summary>A scene whose play has ended stays so until it is entered again.</summary>
    private void ChangePlayState(PlayStateType state)
    {
        if (mCurScene is { PlayState: not PlayStateType.End } scene) scene.PlayState = state;
    }

    partial void OnStageStartMessage(StageStartMsg msg);
    partial void OnLoginPlayMessage(LoginPlayMsg msg);
    partial void OnStageEndMessage(StageEndMsg msg);
    partial void OnStageRestartMessage(StageRestartMsg msg);
    partial void OnUsingSkillItemMessage(UsingSkillItemMsg msg);
    partial void OnFriendSNSRewardMessage(FriendSNSRewardMsg msg);
    partial void OnAdGoldDoneMessage(AdGoldDoneMsg msg);
    partial void OnAdStageHeartMessage();
    partial void OnStageContinueMessage(StageContinueMsg msg);
    partial void OnAvatarGachaMessage(AvatarGachaMsg msg);
    partial void OnAttendRewardMessage(short index);
    partial void OnSkillItemUseMessage(SkillItemUseMsg msg);
    partial void OnStageClearGachaRewardMessage(StageClearGachaRewardMsg msg);
    partial void OnStageStarGachaRewardMessage(StageStarGhacaRewardMsg msg);

    partial void OnEventBombMessage(EventBombMsg msg);
    partial void OnEventBingoMessage(EventBingoMsg msg);
    partial void OnEventWakeMessage(EventWakeMsg msg);
    partial void OnEventWakeRewardMessage(EventWakeRewardMsg msg);
    partial void OnEventRoulettMessage(EventRouletteMsg msg);
    partial void OnEventRoulettRewardMessage(EventRouletteRewardMsg msg);
    partial void OnEventRoulettAddMessage(short roulette);
    partial void OnEventMarbleMessage(EventMarbleMsg msg);
    partial void OnEventMarbleRewardMessage(EventMarbleRewardMsg msg);
    partial void OnEventMarbleAddMessage(short dice);
    partial void OnEventFortuneMessage(EventFortuneMsg msg);
    partial void OnEventCapsuleMessage(EventCapsuleMsg msg);
    partial void OnEventMagicPotMessage(EventMagicPotMsg msg);
    partial void OnEventMagicPotAddMessage(EventMagicPotAddMsg msg);
    partial void OnEventTreasureMessage(EventTreasureMsg msg);
    partial void OnFloristBuyMessage(EventFloristMsg msg);

    partial void OnAcquireProduceItemMessage(WorldMap.ProduceItemData item);
}
