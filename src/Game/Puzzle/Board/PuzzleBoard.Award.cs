/*
 * Runs the bonus as one routine: it sets Awarding, trades the remaining moves for specials on
 * random colour blocks, explodes specials until none is left that has an effect, then opens the
 * won popup. Awarding also keeps a second call from starting it again. The skip condition is read
 * anew in each round, so a skip takes effect midway and drops the remaining pauses.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>
/// After a win the moves that are left become specials, and all specials explode. Once the player skips it, it runs to its end without a wait.
/// </summary>
public sealed partial class PuzzleBoard
{
    private const double LastLook = 0.75, ShortestLastLook = 0.2;

    /// <summary>Starts the bonus, unless it is running already.</summary>
    public void AwardSpecialBlocks()
    {
        if (!CurrentlyAwarding && CurrentPuzzleStage is { } stage)
            Start(AwardSpecialBlocksAsync(stage));
    }

    private IEnumerator<Wait> AwardSpecialBlocksAsync(IPuzzleStage stage)
    {
        object? sound = PuzzleServices.Instance.PlaySound(BoardSounds.AwardBonus);
        try
        {
            AddPBCondition(PBCondiType.Awarding);
            CurrentPuzzleScreen?.ShowAwardSpecialSkipBtn(true);
            yield return Wait.For(TurnMovesIntoSpecials(stage));
            yield return Wait.For(ExplodeAllSpecials());
        }
        finally
        {
            // In a finally block, so that the sound also stops when the routine fails or is
            // disposed early; the popup opens only after a full run.
            PuzzleServices.Instance.StopSound(sound);
        }

        stage.OpenResultPopup(StageResult.Won, callback: null);
    }

    private IEnumerator<Wait> TurnMovesIntoSpecials(IPuzzleStage stage)
    {
        var candidates = Collect(CenterLayer, static tile => tile is ColorBlock && tile.IsBlockSwapMatchable()).ConvertAll(static tile => new TileUse(tile));
        AwardedExplodeDelayTime = (float)AwardPause(Math.Min(stage.CurrentLimit, candidates.Count));
        for (int turn = 0; stage.CurrentLimit > 0 && candidates.Count > 0;)
        {
            int drawn = RandomSource.Instance.Next(0, candidates.Count);
            var tile = candidates[drawn].Tile;
            candidates.RemoveAt(drawn);
            // The piece may have gone during a pause; such a candidate costs neither a move nor a
            // turn.
            if (tile is null)
                continue;

            // The pause counts turns from 0 and the score from 1: the first special waits 0.25
            // seconds and scores as move 1.
            double pause = AwardPause(turn++);
            AwardSpecial(tile, stage.UpdateBonusScore(turn));
            stage.SetLimit(stage.CurrentLimit - 1);
            if (!CurrentlyAwardSkipCheck)
                yield return pause;
        }
    }

    private void AwardSpecial(Tile tile, int score)
    {
        var (x, y) = (tile.mX, tile.mY);
        tile.Destroy(isExplosion: false, isScore: false);
        // Without a configuration, or when 0 is drawn, the cell gets no special and no score is
        // shown, though the move still counts.
        int block = GameTableManager.Instance.SystemConf?.awardSpecialBlocks.GetRandomItem() ?? 0;
        if (block != 0 && CreateTileFromIndex(x, y, block, group: 0, usePool: true, playSpawn: true) is { } special)
            PuzzleServices.Instance.ShowScore(score, special.Node.Position, special.TileData.scoreColor);
    }

    private IEnumerator<Wait> ExplodeAllSpecials()
    {
        List<Tile> unmoved = []; // an explosion that reaches nothing would be repeated for ever
        while (CenterLayer?.Find(tile => tile.IsAvailableSpecialBlock() && !unmoved.Contains(tile)) is { } special)
        {
            // If hits is unchanged after the explosion and gravity, the special is left out of
            // later searches, which is what lets the loop end.
            int before = hits;
            if (CurrentlyAwardSkipCheck)
            {
                ExplodeTile(isHandleMatches: false, special);
                ApplyGravitySync();
            }
            else
            {
                yield return Wait.For(ExplodeTileRoutine(isHandleMatches: false, special, explodeCount: 1, isBooster: false));
                yield return Wait.For(ApplyGravityWaitAsync(isPerformMove: false, delay: 0));
            }

            if (hits == before)
                unmoved.Add(special);
        }

        if (CurrentlyAwardSkipCheck)
            yield break;

        double waited = 0;
        yield return Wait.For(PuzzleYieldInstruction.WaitWhileApplyGravitySync(this, seconds => waited = seconds));
        // Time already spent waiting for gravity is deducted: 0.5 seconds leave 0.25, while 0.7
        // still leave the minimum of 0.2.
        yield return Math.Max(LastLook - waited, ShortestLastLook);
    }

    /// <summary>
    /// Seconds, shrinking as turns rise: 0.25 at 0, 0.1 at 6, and the floor of 0.03 from 30 on.
    /// </summary>
    private static double AwardPause(int turns) => Math.Max(1.0 / (turns + 4), 0.03);
}
