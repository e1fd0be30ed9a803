using System.Numerics;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Messages;

public readonly record struct WorldBuyMsg(int worldIndex) : IMessage;

public readonly record struct GroundBuildingMsg(int groundIndex, int currentNaviIndex) : IMessage;

public readonly record struct DecoBuildingMsg(int itemIndex, int itemCount, int stepIndex, int currentNaviIndex) : IMessage;

public readonly record struct BuildImmediatelyMsg(int index, long useDiamond) : IMessage;

/// <summary>
/// A class, and not a value as other messages are: each animal sends its own one again and again, so that an idle lobby allocates nothing.
/// </summary>
public sealed class CreateProduceItemMsg : IMessage
{
    public int index;
    public Vector3 genPos;
}

public readonly record struct AcquireProduceItemMsg(ProduceItemData item) : IMessage;

public readonly record struct BuyActorMsg(ActorTable mTable, int currentNaviIndex) : IMessage;

public readonly record struct RequireActorMsg(int actorIndex, int stateIndex, int requireItemIndex, int requireItemCount) : IMessage;
