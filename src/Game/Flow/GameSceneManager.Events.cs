/*
 * Answers five live-event messages with false and changes nothing. OnMessage sends these message
 * types to RunEvent, WaffleHandlers and NightShiftHandlers, so their rules are to be changed
 * there.
 */
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;

namespace Brambello.Game.Flow;

/// <summary>What messages change in the live events.</summary>
public sealed partial class GameSceneManager
{
    private bool OnEventRunMessage(EventRunMsg msg) => false;

    private bool OnEventWaffleGachaMessage(EventWaffleGachaMsg msg) => false;

    private bool OnEventWaffleRewardMessage(EventWaffleRewardMsg msg) => false;

    private bool OnEventNightShiftQuestRewardMessage(EventNightShiftQuestRewardMsg msg) => false;

    private bool OnEventNightShiftRewardMessage(EventNightShiftRewardMsg msg) => false;
}
