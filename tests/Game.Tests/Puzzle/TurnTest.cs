using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Whole moves, from the player's touch to the settled board.</summary>
public abstract class TurnTest : BoardTest
{
    /// <summary>The board when it had settled: afterwards pieces may act, and a board without moves gets new colours.</summary>
    private string settled = "";

    /// <summary>How it settled, as "start True, end True, post True".</summary>
    protected List<string> Events { get; } = [];

    /// <summary>Builds a board, lets the game begin and listens to it.</summary>
    protected void Begin(string rows) => Begin(Read(rows));

    protected void Begin(Game.Puzzle.Levels.Level level)
    {
        Play(level);
        Board.GetEvent<LevelRearrangeStartEvent>()!.Add(move => Events.Add($"start {move}"));
        Board.GetEvent<LevelRearrangeEndEvent>()!.Add(move =>
        {
            Events.Add($"end {move}");
            settled = Picture();
        });
        Board.GetEvent<LevelRearrangePostEvent>()!.Add(move => Events.Add($"post {move}"));
    }

    /// <summary>Plays a move and waits for it.</summary>
    protected void Move(int fromX, int fromY, int toX, int toY)
    {
        Drag(fromX, fromY, toX, toY);
        Settle();
    }

    protected void SettledAs(string rows) => Assert.Equal(Rows(rows), settled);

    protected static string Rows(string rows) => string.Join('\n', LevelText.Cells(rows).Select(static row => string.Join(' ', row)));
}
