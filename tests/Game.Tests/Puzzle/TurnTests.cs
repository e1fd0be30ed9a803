using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>Whole moves, from the player's touch to the settled board.</summary>
public sealed class TurnTests : BoardTest
{
    private readonly List<string> events = [];

    /// <summary>Writes down how the board settles, and its picture when it has.</summary>
    private string Listen()
    {
        string picture = "";
        Board.GetEvent<LevelRearrangeStartEvent>()!.Add(move => events.Add($"start {move}"));
        Board.GetEvent<LevelRearrangeEndEvent>()!.Add(move =>
        {
            events.Add($"end {move}");
            settled = Picture();
        });
        Board.GetEvent<LevelRearrangePostEvent>()!.Add(move => events.Add($"post {move}"));
        return picture;
    }

    private string settled = "";

    private const string Cascade = """
        RPYYR
        BBPYY
        RGPGY
        GGBPR
        GBRYB
        """;

    [Fact]
    public void AMoveSetsOffACascade()
    {
        Play(Cascade);
        Listen();
        Drag(1, 0, 2, 0);
        Assert.Equal(9, Stage.CurrentLimit);
        Settle();

        Assert.Equal(LevelTextOf("""
            .....
            BR.hR
            RGBGY
            GGBPR
            GBRYB
            """), settled);
        Assert.Equal(70, Stage.CurrentScore.score);
        Assert.Equal(["start True", "end True", "post True"], events);
        Assert.Equal(["UpdateCompliment 7", "UpdateCompliment 7"], Stage.Calls.Where(call => call.StartsWith("UpdateCompliment")));
        Assert.Equal(1, Board.CurrentTurnAccumulNumber);
        Assert.Equal(1, Stage.Count("CheckEndGame"));
        Assert.Equal(1, Services.Shown.Count(shown => shown == "Matches 1"));
    }

    private static string LevelTextOf(string rows) => string.Join('\n', LevelText.Cells(rows).Select(static row => string.Join(' ', row)));
}
