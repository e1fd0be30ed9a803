/*
 * Declares messages about purchases, advertisements and rewards, whose data are plain numbers and
 * flags for the handler.
 */
namespace Brambello.Game.Core.Messages;

public readonly record struct ShopBuyMsg(int shopTableIndex) : IMessage;

public readonly record struct AvatarGachaMsg(int useItemIndex, int gachaItemIndex) : IMessage;

public readonly record struct FriendSNSRewardMsg(int rewardItemId, int rewardItemCount) : IMessage;

public readonly record struct AdGoldDoneMsg(short no, int gold) : IMessage;

/// <summary>
/// Has no data: its type alone is the message.
/// </summary>
public readonly record struct AdStageHeartMsg : IMessage;

public readonly record struct PlayPassRewardMsg(short index, bool isFree) : IMessage;

/// <summary>
/// The array is shared with the sender, not copied.
/// </summary>
public readonly record struct MissionRewardMsg(int[] indexArray) : IMessage;

public readonly record struct AttendRewardMsg(short index) : IMessage;
