using Brambello.Game.Tables;

namespace Brambello.Game.Core.Messages;

public readonly record struct StageStartMsg(StageModeType mode, short stageId, short specialDay, short adBoosterOn, short crashContinue) : IMessage;

public readonly record struct StageRestartMsg(StageModeType mode, short stageId, short specialDay, short adBoosterOn) : IMessage;

public readonly record struct StageContinueMsg(short stageId, int price) : IMessage;

public readonly record struct StageEndMsg(StageModeType mode, bool IsHome, short stageId, short result, int score, int eventScore) : IMessage;

/// <summary>Sent when an item was used during play.</summary>
public readonly record struct UsingSkillItemMsg(int itemIndex, int stageId) : IMessage;

/// <summary>Sent when items were chosen before play.</summary>
public readonly record struct SkillItemUseMsg(List<int> itemIndexList, int stageId) : IMessage;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct StageClearGachaRewardMsg(short stageIndex, int itemIndex, int ItemCount) : IMessage;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct StageStarGhacaRewardMsg(int itemIndex, int ItemCount) : IMessage;
