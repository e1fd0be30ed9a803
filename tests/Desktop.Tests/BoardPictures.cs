using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Desktop.Tests;

/// <summary>A short board for each mechanism, to be looked at in pictures/board.</summary>
public sealed class BoardPictures
{
    private const string Colours = """
        RGBYPOR
        YPORGBY
        GBYPORG
        PORGBYP
        BYPORGB
        ORGBYPO
        YPORGBY
        """;

    /// <param name="pieces">What stands in the middle, from left to right. One piece is tapped; of two the left one is dragged onto the other.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="hit">Pieces that it takes away at least.</param>
    [Theory]
    [InlineData("blast_row", "h", 1, 7)]
    [InlineData("blast_column", "v", 1, 7)]
    [InlineData("bomb", "t", 1, 9)]
    [InlineData("missile", "m", 1.5, 2)]
    [InlineData("rainbow", "aR", 2.4, 7)]
    [InlineData("combo_blasts", "hv", 1.2, 13)]
    [InlineData("combo_blast_bomb", "ht", 1.2, 20)]
    [InlineData("combo_bombs", "tt", 1.2, 20)]
    [InlineData("combo_missiles", "mm", 2, 4)]
    [InlineData("combo_missile_bomb", "mt", 2, 9)]
    [InlineData("combo_rainbow_blast", "ah", 3, 20)]
    [InlineData("combo_rainbow_bomb", "at", 3, 20)]
    [InlineData("combo_rainbow_missile", "am", 3, 10)]
    [InlineData("combo_rainbows", "aa", 3, 45)]
    public void Specials(string name, string pieces, double seconds, int hit) => Show(name, board =>
    {
        const int middle = 3;
        string[] rows = Colours.Split('\n', StringSplitOptions.TrimEntries);
        rows[middle] = rows[middle][..middle] + pieces + rows[middle][(middle + pieces.Length)..];
        board.Begin(board.Read(string.Join('\n', rows)));
        if (pieces.Length == 1) board.Tap(middle, middle);
        else board.Drag(middle, middle, middle + 1, middle);
        board.Film(seconds, 10);
        board.Settle();
        board.Film(0, 1);
        Assert.InRange(board.Gone(), hit, 999);
    });

    private static void Show(string name, Action<ShownBoard> play) => MainThread.Run(() =>
    {
        using var board = new ShownBoard(name);
        play(board);
    });
}
