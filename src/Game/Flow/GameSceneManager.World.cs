using Brambello.Game.Core;
using Brambello.Game.Core.Messages;

namespace Brambello.Game.Flow;

/// <summary>What messages change in the world and its animals.</summary>
public sealed partial class GameSceneManager
{
    private bool OnBuyWorldMessage(int worldIndex) => false;

    private bool OnGroundBuildingMessage(GroundBuildingMsg msg) => false;

    private bool OnDecoOpenMessage(DecoBuildingMsg msg) => false;

    private bool OnBuildImmediatelyMessage(BuildImmediatelyMsg msg) => false;

    private bool OnCreateProduceItemMessage(CreateProduceItemMsg msg) => false;

    private bool OnBuyActorMessage(BuyActorMsg msg) => false;

    private bool OnRequireActorMessage(RequireActorMsg msg) => false;
}
