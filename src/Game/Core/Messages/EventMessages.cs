/*
 * Declares the messages about the game's timed events, each a small value that carries the event's
 * id, where it has one, and the table row or reward concerned. A sender builds one and calls Send
 * or Post from MessageExtention, which pass it to GameSceneManager as an IMessage. The message's
 * type tells the handler what happened, so two records with the same fields are still different
 * messages.
 */
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Messages;

public readonly record struct EventRunMsg(long eventId, EventRunTable table) : IMessage;

public readonly record struct EventBombMsg(long eventId, int useCnt, GachaTable table) : IMessage;

public readonly record struct EventBingoMsg(long eventId, EventBingoRewardTable table, bool isFirstReward) : IMessage;

public readonly record struct EventWakeMsg(long eventId, short stageId, GachaTable table) : IMessage;

public readonly record struct EventWakeRewardMsg(long eventId, EventWakeTable table) : IMessage;

public readonly record struct EventRouletteMsg(long eventId, short count, GachaTable table) : IMessage;

public readonly record struct EventRouletteRewardMsg(long eventId, short count, EventRouletteTable table) : IMessage;

/// <summary>
/// Carries no event id, unlike most messages here, so a handler can't tell from it which event is
/// meant.
/// </summary>
public readonly record struct EventRouletteAddMsg(short roulette) : IMessage;

/// <summary>
/// The list is held by reference: after a Post, changes that the sender makes to it before delivery
/// reach the handler too.
/// </summary>
public readonly record struct EventMarbleMsg(long eventId, short currentPos, short move, List<EventMarbleBoard> tableList) : IMessage;

public readonly record struct EventMarbleRewardMsg(long eventId, EventMarble table) : IMessage;

public readonly record struct EventMarbleAddMsg(short dice) : IMessage;

public readonly record struct EventFortuneMsg(long eventId, short level, GachaTable table) : IMessage;

public readonly record struct EventCapsuleMsg(long eventId, short type, short picked, RewardItem reward) : IMessage;

public readonly record struct EventMagicPotMsg(long eventId, short type, int price, RewardItem reward) : IMessage;

/// <summary>
/// Has no event id either; type and no are the only data that a handler gets.
/// </summary>
public readonly record struct EventMagicPotAddMsg(short type, short no) : IMessage;

public readonly record struct EventTreasureMsg(long eventId, short type, RewardItem reward) : IMessage;

/// <summary>The popup that sends it shows the reward.</summary>
public readonly record struct EventWaffleGachaMsg(long eventId, EventWaffleGachaTable table, UIBaseWindow popup) : IMessage;

public readonly record struct EventWaffleRewardMsg(long eventId, EventWaffleTable table) : IMessage;

public readonly record struct EventNightShiftQuestRewardMsg(long eventId, int index, EventNightShiftQuestTable table) : IMessage;

public readonly record struct EventNightShiftRewardMsg(long eventId, EventNightShiftTable table) : IMessage;

public readonly record struct EventFloristMsg(long eventId, EventFloristTable table, bool isFirstReward) : IMessage;
