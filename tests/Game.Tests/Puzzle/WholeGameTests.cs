/*
 * Plays one long game twice, frame by frame and with Hopping, and demands the same log from both.
 * Two further instances of the class serve as separate worlds, and PlayGame makes a move whenever
 * the board takes input, until the limit is 0. The hopping run must also need less than half the
 * frames.
 */
using Brambello.Engine.Time;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class WholeGameTests : BoardTest
{
    private const int Moves = 40;

    /// <summary>Left out frames change nothing: the board asks the same of its stage in the same frames, and settles alike.</summary>
    [Fact]
    public void A_game_that_hops_is_the_same_game()
    {
        using var watched = new WholeGameTests();
        var each = watched.PlayGame(hops: false);
        using var headless = new WholeGameTests();
        var hopped = headless.PlayGame(hops: true);

        Assert.Equal(each, hopped);
        Assert.Equal(0, headless.Stage.CurrentLimit);
        Assert.True(headless.SceneWorld.Clock.FrameNumber < watched.SceneWorld.Clock.FrameNumber / 2,
            $"{headless.SceneWorld.Clock.FrameNumber} of {watched.SceneWorld.Clock.FrameNumber} frames");
    }

    /// <summary>Plays the best moves until none is left, and returns all that happened with its frame.</summary>
    private List<string> PlayGame(bool hops)
    {
        Stage.CurrentLimit = Moves;
        var board = Play(Read(string.Join('\n', Enumerable.Repeat("rrrrrrrrr", 9))).Refill(BlockColor.Red,
            BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple));
        var hopping = new Hopping(SceneWorld);
        var log = new List<string>();
        while (SceneWorld.Clock.RealNow < 600)
        {
            if (board.CurrentlyHandleInput)
            {
                // Logged before the limit is checked, so that the final board is part of the
                // comparison too.
                log.Add(Picture());
                if (Stage.CurrentLimit == 0)
                    return log;
                board.SimulatorInput();
            }

            if (hops)
                hopping.Play();
            else
                SceneWorld.Frame(Hopping.Grid);
            if (Stage.Count("StartRegenLevel") > 0)
                board.OnStartRegenLevel(board.OnEndRegenLevel, false, 0);
            // The frame is worked out from the time, as the clock's own FrameNumber differs
            // between the runs. Clearing afterwards keeps a call from being logged twice.
            log.AddRange(Stage.Calls.Select(call => $"{Math.Round(SceneWorld.Clock.RealNow / Hopping.Grid)} {call}"));
            Stage.Calls.Clear();
        }

        throw new TimeoutException($"{Stage.CurrentLimit} moves left:\n{Picture()}");
    }
}
