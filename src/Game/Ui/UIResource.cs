/*
 * Translates between window classes and template row numbers, in both directions.
 * UIManager.OpenWindow starts from a class: GetTemplateData turns its name into a number and
 * fetches that row, whose path and bundle lead to the template; UIRewardTallPopUp, for example,
 * gives 30024. UIManager.PreLoading starts from a row and asks GetResourceType for the class under
 * which to pool the window. The key is the bare class name without its namespace, so renaming a
 * window class means changing its key too, and two classes of the same name would share a row. A
 * window without an entry doesn't open; UIManager logs a warning instead.
 */
using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui;

/// <summary>Which row of the template tables belongs to a window's class. Rows below 30000 are built into the game.</summary>
public sealed class UIResource
{
    /// <summary>The rows by class name, so that windows of every part of the game can stand here.</summary>
    private readonly Dictionary<string, int> mCreateDataList = new()
    {
        // messages
        ["UIWindowFade"] = 10000,
        ["UIWindowDialogCommon"] = 10001,
        ["UIWindowToast"] = 10002,
        ["UIWindowToastLogin"] = 10005,
        ["UINetworkErrorPopup"] = 10006,
        ["UIAccountLoadChoicePopup"] = 10007,
        ["UIAccountLoadLinkPopup"] = 10008,
        ["UIAccountLoadCheckPopup"] = 10009,
        ["UILogOutPopup"] = 10010,
        ["UICommonPopupTwoButton"] = 10011,
        ["UIAccountRecoverPopup"] = 10012,
        ["UIAccountLoadSavePopup"] = 10013,
        ["UIAccountLoadRelinkPopup"] = 10014,
        ["UIAccountLoadChangePopup"] = 10015,

        // start and login
        ["UIWindowSplash"] = 20000,
        ["UIWindowLogin"] = 20001,
        ["UIWindowLoading"] = 20003,
        ["UIWindowDialogUpdate"] = 20004,
        ["UIWindowSceneLoading"] = 20005,
        ["UIWindowTesterLogin"] = 20006,
        ["UITermsOfServicePopup"] = 20008,

        // lobby
        ["UIOptionPopup"] = 30000,
        ["UIWindowTopWidget"] = 30001,
        ["UIWindowLobby"] = 30003,
        ["UIWindowMail"] = 30006,
        ["UIWindowQuest"] = 30007,
        ["UIWindowShop"] = 30008,
        ["UIWindowShopHeart"] = 30009,
        ["UIWindowGacha"] = 30010,
        ["UIWindowGachaResult"] = 30011,
        ["UIWindowAttendance"] = 30012,
        ["UIWindowStageReady"] = 30013,
        ["UIWindowFriend"] = 30014,
        ["UIWindowStageChallenge"] = 30015,
        ["UIWindowStoryLobby"] = 30016,
        ["UIChallengeRewardPopUp"] = 30017,
        ["UIWebviewWindow"] = 30018,
        ["UIBoardWindow"] = 30020,
        ["UIShopBuyPopup"] = 30022,
        ["UIRewardTallPopUp"] = 30024,
        ["UIRewardSinglePopUp"] = 30025,
        ["UINicknamePopup"] = 30027,
        ["UIWindowWithdraw"] = 30030,
        ["UIServiceCenterPopup"] = 30031,
        ["UIAssetInfoPopup"] = 30032,
        ["UIEventRunPopup"] = 30033,
        ["UIEventBoosterPopup"] = 30034,
        ["UIEventBombPopup"] = 30035,
        ["UIEventBingoPopup"] = 30036,
        ["UIWindowDialogStageEventCacel"] = 30040,
        ["UIWindowDialogAppraise"] = 30041,
        ["UIWindowDialogReview"] = 30042,
        ["UIGachaProbabilityPopup"] = 30043,
        ["UICouponPopup"] = 30046,
        ["UIWindowBattlePass"] = 30049,
        ["UITimeZonePopup"] = 30050,
        ["UIPackageItemExplainPopup"] = 30051,
        ["UIWindowLobbyUIOff"] = 30055,
        ["UIEventWakePopup"] = 30056,
        ["UIEventWakeRewardPopup"] = 30057,
        ["UIEventRewardPopup"] = 30058,
        ["UIEventRoulettePopup"] = 30059,
        ["UIEventRouletteTicketPopup"] = 30060,
        ["UIEventMarblePopup"] = 30061,
        ["UIEventMarbleDiceTicketPopup"] = 30062,
        ["UIEventFortunePopup"] = 30063,
        ["UIEventFortuneRewardPopup"] = 30064,
        ["UIEventCapsulePopup"] = 30065,
        ["UIEventCapsuleRewardPopup"] = 30066,
        ["UIEventFloristPopup"] = 30067,
        ["UIAdLoadingPopup"] = 30068,
        ["UIEventMagicpotPopup"] = 30069,
        ["UIEventMagicpotGachaWindow"] = 30070,
        ["UIEventTreasurePopup"] = 30071,
        ["UIEventWafflePopup"] = 30072,
        ["UIEventNightShiftPopup"] = 30073,
        ["UIBoxRewardPopup"] = 30075,
        ["UIAccountConnectPopup"] = 30077,
        ["UIWindowShopAdRemove"] = 30078,
        ["UIGetMedalExplainPopup"] = 30079,
        ["UIEventTreasureGachaPopup"] = 30080,
        ["UIEventWaffleGachaWindow"] = 30081,
        ["UIWindowShopBeginnerPackage"] = 30082,

        // raids and players
        ["UIGuildRaidRulePopup"] = 30111,
        ["UIGuildRaidRankingRewardInfoPopup"] = 30112,
        ["UIGuildRaidRecordPopup"] = 30113,
        ["UIUserInfoPopup"] = 30114,

        // shops, world and the like
        ["UIWindowStageReadyShop"] = 30200,
        ["UIItemUsePopup"] = 30300,
        ["UIWorldBuyPopup"] = 30301,
        ["UILoadThemeFade"] = 30302,
        ["UIStepRewardPopup"] = 30303,
        ["UIViewMode"] = 30304,
        ["UIScreenShot"] = 30305,
        ["UIWindowActorItemShop"] = 30306,
        ["UILackStagePopup"] = 30308,
        ["UIWindowDirectingBlock"] = 30309,
        ["UIThemeComplete"] = 30310,

        // guilds
        ["UIWindowGuild"] = 30100,
        ["UIWindowGuildDialogCommon"] = 30101,
        ["UIGuildCreatePopup"] = 30102,
        ["UIGuildSettingPopup"] = 30103,
        ["UIGuildNameChangePopup"] = 30104,
        ["UIGuildInfoPopup"] = 30105,
        ["UIGuildInviteMailPopup"] = 30106,
        ["UIGuildManagementPopup"] = 30107,
        ["UIGuildInvitePopup"] = 30108,
        ["UIGuildChatPopup"] = 30109,
        ["UIWindowGuild_BadgeList"] = 30110,

        // stage
        ["UISkillCastingWindow"] = 40001,
        ["UISkillDirectingWindow"] = 40002,
        ["UIStageInputLock"] = 40003,
        ["UIStagePausePopup"] = 40004,
        ["UIMissionAlarmPopup"] = 40005,
        ["UIRegenLevelPopup"] = 40006,
        ["UIStageAwardPopup"] = 40007,
        ["UIMissionContinuePopup"] = 40008,
        ["UIWindowStageScreen"] = 40009,
        ["UIWindowGameResultNormal"] = 40010,
        ["UIWindowStageText"] = 40011,
        ["UISkillTargetingWindow"] = 40012,
        ["UIStageEventBoosterPopup"] = 40013,
        ["UIStageSkillItemBoosterPopup"] = 40014,
        ["UITutorialList"] = 40015,
        ["UIWindowGameResultChallenge"] = 40016,
        ["UIWindowStageItemShop"] = 40200,

        // tutorial steps
        ["TutorialStep1"] = 50001,
        ["TutorialStep2"] = 50002,
        ["TutorialStep3"] = 50003,
        ["TutorialStep4"] = 50004,
        ["TutorialStep5"] = 50005,
        ["TutorialInGame"] = 50100,
    };

    /// <summary>The names of all windows, with their rows.</summary>
    public IReadOnlyDictionary<string, int> All => mCreateDataList;

    /// <summary>Null for a class that stands in no table.</summary>
    public iUITemplate? GetTemplateData(Type window) =>
        mCreateDataList.TryGetValue(window.Name, out int index) ? GameTableManager.Instance.GetTemplateData(index) : null;

    /// <summary>The window's class, null when there is none of that row.</summary>
    public Type? GetResourceType(int index)
    {
        // The dictionary is keyed by name, so finding a number means walking through the entries:
        // 30303 is compared until UIStepRewardPopup matches, and the scene's builder then turns
        // that name into a class. The groups aren't in numerical order (the guild rows from 30100
        // follow 30310), so the walk can't stop early at a larger number. Nothing enforces that a
        // number is used once; if two names shared one, whichever is met first would be returned,
        // and the other window would not be made in advance. The first match also ends the search
        // when its name leads to no class.
        foreach (var (name, row) in mCreateDataList)
            if (row == index)
                return SceneWorld.Current.Builder.Classes.Find(name);
        // Reached when no name has this number, as with 30002, which lies in a gap between the
        // lobby rows. PreLoading takes null as a sign to leave the row alone, and returns before
        // it looks into the pool or creates anything. Unlike a failed opening, this logs nothing,
        // so a window whose entry is missing here is silently left out of preloading, and the
        // warning comes only when something tries to open it.
        return null;
    }

    /// <summary>Gives a window of a test its row.</summary>
    internal void Add(string window, int index) => mCreateDataList[window] = index;
}
