/*
 * Needs no targets, so it goes straight from the action's show to the booster, which calls
 * Complete at its end.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Gives all colour blocks new colours.</summary>
public sealed class SkillActionRegen : SkillAction
{
    protected override void InitOperationData() { }

    protected override void OnOperationCallback(PuzzleBoard board)
    {
        // TargetingDisplay would play this sound, but it isn't used here.
        PlayDamageEffectSounde();
        new RegenBooster().Resolve(board, GetDamageEffectIndex(), Complete);
    }
}
