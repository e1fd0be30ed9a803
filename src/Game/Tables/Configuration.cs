namespace Brambello.Game.Tables;

/// <summary>A row of a table of keywords and values.</summary>
public struct ConfigurationData
{
    public int index;
    public string keyword;
    public string[]? value;
}

/// <summary>What a new account begins with.</summary>
public sealed class AccountConfiguration
{
    public int heartInit, goldInit, diaInit;
    public short avatarInit;
    public int[]? itemIdInit, itemCountInit;
    public int themeBasicEntry;
    public int[]? themeInit, naviInit, actorInit, animalStateRandom;
    public int animalStateMax;
}

/// <summary>The rules of the puzzle and its stages.</summary>
public sealed class SystemConfiguration
{
    public int maxStageLv, fomulaGold;
    public float staminaRegen, fomulaLink, fomulaResult1, fomulaResult2, rainbowSpecialBlocksRatio;
    public int puzzleBlockSize, puzzleMaxWidth, puzzleMaxHeight, puzzlePhaseDistance, awardSpecialTimeNumber,
        rainbowSpecialBlocksCount;
    public int[]? rainbowSpecialBlocksMatchs, awardSpecialBlocks, complimentComboCounts, complimentComboScores;
    public int quilletTurnA, quilletTurnB;
    public float awardRatioRevise, awardBonusScore;
    public int exchangeTime, regenLimitCount;
    public int[]? mainStageRange, skillCharge;
    public int contsDefeatsCnt, contsDefeatsCntRange;
    public int[]? contsDefeatsBonusProb;
    public int clearADDailyCnt, clearADGold;
}

/// <summary>The rules and limits of everything around the puzzle.</summary>
public sealed class ContentsConfiguration
{
    public int heartMax;
    public int[]? continueCost;
    public int continueCostGold, continueExtraTurn, continueExtraTime, requestDivideCount, heartRegen, gachaPriceGold,
        gachaPriceDia, charSynthRequire, continueLimit, allowance, allowance2, friendInviteReceiveMax,
        friendInviteReceiveValid, friendMax, friendMaxSns, friendMaxSnsReward, friendSendMax;
    public string friendInviteFb = "";
    public int maxChallengeStep, subMissionRegen, subMission, charSynthGold, continueLimitTime;
    public string ovaUrl = "", noticeLink = "";
    public int freeGachaTime, comIndicator, platformTimeOut;
    public short eventStart;
    public int themeChangeCost, goldGachaTicket, continueCommercial, adGameHeartCount, freeGoldCount, freeGold, eBoosterMax,
        loadingTipMax;
    public string charAniResource = "";
    public int[]? imagineThemes;
    public short specialMission, friendSuggest;
    public int attendanceId;
    public long timezoneChange;
    public short[]? specialMissionExpireItem;
    public string[]? subtitlesPath;
    public string subtitlesOpening = "";
    public int offlineModeWaitingTime;
    public int[]? nameChangeCost;
    public int nameChangeFreeCount, webRequestTimeOut, reWebRequestTimeOut, eTreasureGacha;
    public int[]? eRouletteRequire, eRouletteProvision, eMarbleRequire, eMarbleProvision, stagereadyitem, ingamestageitem,
        adBoostSpecialBlock;
    public int adBoostMainCnt, adBoostSpecialCnt;
    public float adBoostScoreProb;
    public int adPieceDailyCnt, adPieceReward;
    public string[]? adBannerPro, adBannerQa, adRewardPro, adRewardQa;
    public int[]? eCapsuleRequire, eMagicpotRequire;
    public int eMagicpotCount;
    public long specialRefreshTime, specialRankingRefreshTime;
    public int adMemorylimitAOS, adMemorylimitIOS, challengeTitleString;
    public long returnLoginPage;
    public int startAdLimit;
    public float adRequestTimeOut, adShowTimeOut;
    public int adBoostOpenStage, starRewardCount, starRewardGacha, starRewardMaxCount, collectRewardId, collectRewarCount;
    public float cameraZoomDefault, cameraZoomActor, cameraZoomObject, cameraZoomGroundDirection;
    public int[]? cameraClamp;
    public float cameraTrackingRevises;
    public long adTimeLimit;
    public float stuffDropMax;
    public int animalCure, animalFood, animalDropGold, animalStateRecoverTime;
    public float animalAICycleTime;
    public string animalWake = "", animalLvFx = "";
    public int[]? accountLinkReward;
    public int beginnerPackageIndex, beginnerPackageStart;
    public long beginnerPackageTime;
    public int heartUnlimit, adRemove, adremovePackageIndex;
    public float animalLvInfoTime, cameraRotateUp, cameraRotateDown;
    public int checkDisk, gameRestore, presentStartLevel, advanceReservation, playpassTicket, noticeLobbyOpen;
    public long challengeIntervalTime;
    public float[]? cameraRotatePortraitSensitivity, cameraRotateLandscapeSensitivity;
    public int teamStart;
    public int[]? teamMakeCost, teamNameChangeCost;
    public int teamMemberLimit, teamHeartCoolTime, translateOnOff;
}
