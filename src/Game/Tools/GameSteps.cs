using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tools;

/// <summary>The steps that scripts have because this is Brambello.</summary>
public static class GameSteps
{
    private const double Pause = 0.1;

    /// <summary>Seconds without a move after which a stage counts as stuck.</summary>
    private const double Patience = 120;

    /// <summary>No stage allows so many; the board must be refusing them.</summary>
    private const int MostMoves = 1000;

    public static IReadOnlyList<ScriptCommand> All { get; } =
    [
        new("solve", static _ => Solve()), new("moves N", Moves), new("won STAGES", Won), new("days N", Days), new("screen WIDTHxHEIGHT", Resize),
        WorldSteps.Built, .. Gallery.Commands,
    ];

    /// <summary>Counts so many stages as won, or "all" of them, which opens the weekly challenge.</summary>
    private static IEnumerable<Step> Won(string stages)
    {
        var progress = CachingManager.Instance.Stages;
        if (progress.GetNormalMaxStage() == 0)
            throw new ArgumentException("The game still loads. Wait for the lobby first.");

        int count = GameTableManager.ConvertStageNum(progress.GetNormalMaxStage());
        if (stages != "all" && !int.TryParse(stages, out count))
            throw new ArgumentException($"\"{stages}\" is no number of stages.");

        progress.SetFinalStage(GameTableManager.mStartStageIndex + count - 1);
        CachingManager.Instance.WriteGameCaching(changeId: true);
        CachingManager.Instance.Sync.RequestUploadChangedCache(onCallback: null);
        UIEvent.Invoke<EventLobbyRefresh>();
        yield return new Step.Wait(Pause);
    }

    private static IEnumerable<Step> Days(string count)
    {
        if (!double.TryParse(count, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double days) || days > 36500)
            throw new ArgumentException($"\"{count}\" is no number of days.");
        DeviceClock.Shared.Jump(TimeSpan.FromDays(days));
        yield return new Step.Wait(Pause);
    }

    private static IEnumerable<Step> Resize(string size)
    {
        int[] sides = [.. size.Split('x').Select(static side => int.TryParse(side, out int pixels) ? pixels : 0)];
        if (sides is not [> 0, > 0])
            throw new ArgumentException($"\"{size}\" is no size like 1920x1080.");
        SceneWorld.Current.Screen.Resize(width: sides[0], height: sides[1]);
        yield return new Step.Wait(Pause);
    }

    /// <summary>Ends as the last move begins, so that a screenshot can show what it does.</summary>
    private static IEnumerable<Step> Moves(string count) =>
        int.TryParse(count, out int moves) && moves > 0 ? Solve(moves) : throw new ArgumentException($"\"{count}\" is no number of moves.");

    /// <summary>Plays hinted moves by hand until the stage is won or lost, or so many are made.</summary>
    private static IEnumerable<Step> Solve(int wanted = int.MaxValue)
    {
        var stage = PuzzleStageManager.Instance;
        double waited = 0;
        int moves = 0;
        while (moves < wanted && !stage.IsEndGame() && stage.CurrentPhaseBoard is not { CurrentlyAwarding: true })
        {
            if (waited > Patience || moves > MostMoves)
                throw new ArgumentException($"The stage takes no more moves after {moves}; its state is {stage.CurrentStageState}.");

            if (stage is { CurrentStageState: StageState.Started, CurrentPhaseBoard: { CurrentlyHandleInput: true } board } && Hint(board, moves) is { } move)
            {
                yield return move;
                waited = 0;
                moves++;
            }

            yield return new Step.Wait(Pause);
            waited += Pause;
        }
    }

    /// <summary>Takes turns among the best moves, so that the hand doesn't stay in a corner.</summary>
    private static Step? Hint(PuzzleBoard board, int turn)
    {
        if (board.CurrentSuggest is not { } suggest)
            return null;

        var specials = suggest.GetMatchableSpecialSwaps().FindAll(static swap => swap.priority > 0 || swap.tileA?.IsSelectExplode() == true);
        var swaps = specials.Count > 0 ? specials : suggest.GetMatchableColorSwaps();
        if (swaps.Count == 0)
            return null;

        int best = swaps.Max(static swap => swap.priority);
        var choice = swaps.FindAll(swap => swap.priority == best);
        var hint = choice[turn % choice.Count];
        if ((hint.tileA ?? hint.tileB) is not { } piece)
            return null;

        var from = SpotOf(board, piece.mX, piece.mY);
        if (specials.Count > 0 && (hint.priority <= 0 || hint.tileB is null))
            return new Step.Tap(from);
        return new Step.Drag(from, hint.tileB is { } other && other != piece ? SpotOf(board, other.mX, other.mY) : SpotOf(board, hint.tx, hint.ty));
    }

    private static Spot SpotOf(PuzzleBoard board, int x, int y)
    {
        var camera = board.SceneWorld.Painter.Cameras.First(static camera => camera.Sees(Layers.PuzzleBlock));
        var point = camera.ToScreenPoint(board.GetTilePos(x, y)!.Value);
        return new(Name: null, new Vector2(Screen.DesignWidth / 2 + point.X, Screen.DesignHeight / 2 - point.Y));
    }
}
