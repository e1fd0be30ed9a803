using Brambello.Game.Core;
using Brambello.Game.Core.Messages;

namespace Brambello.Game.Flow;

/// <summary>What messages change in the player's goods and progress.</summary>
public sealed partial class GameSceneManager
{
    private bool OnShopBuyMessage(int shopTableIndex) => false;

    private bool OnBattlePassRewardMessage(PlayPassRewardMsg msg) => false;

    private bool OnMissionRewardMessage(int[] indexArray) => false;
}
