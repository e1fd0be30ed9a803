using System.Numerics;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Messages;

public readonly record struct WorldBuyMsg(int worldIndex) : IMessage;

public readonly record struct GroundBuildingMsg(int groundIndex, int currentNaviIndex) : IMessage;

public readonly record struct DecoBuildingMsg(int itemIndex, int itemCount, int stepIndex, int currentNaviIndex) : IMessage;

public readonly record struct BuildImmediatelyMsg(int index, long useDiamond) : IMessage;

public readonly record struct CreateProduceItemMsg(int index, Vector3 genPos) : IMessage;

public readonly record struct AcquireProduceItemMsg(ProduceItemData item) : IMessage;

public readonly record struct BuyActorMsg(ActorTable mTable, int currentNaviIndex) : IMessage;

public readonly record struct RequireActorMsg(int actorIndex, int stateIndex, int requireItemIndex, int requireItemCount) : IMessage;
