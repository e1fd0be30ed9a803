using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Desktop.Tests;

/// <summary>A short board for each mechanism, to be looked at in pictures/board.</summary>
public sealed class BoardPictures
{
    private const int Width = 7, Middle = 3;

    /// <param name="pieces">What stands in the middle, from left to right. One piece is tapped; of two the left one is dragged onto the other.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="hit">Pieces that it takes away at least.</param>
    [Theory]
    [InlineData("blast_row", "h", 1, 7)]
    [InlineData("blast_column", "v", 1, 7)]
    [InlineData("bomb", "t", 1, 9)]
    [InlineData("missile", "m", 1.5, 2)]
    [InlineData("rainbow", "aG", 2, 7)]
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
        board.Begin(board.Read(Colours($"|||...{pieces}")));
        if (pieces.Length == 1) board.Tap(Middle, Middle);
        else board.Drag(Middle, Middle, Middle + 1, Middle);
        board.Film(seconds, 10);
        board.Settle();
        board.Film(0, 1);
        Assert.InRange(board.Gone(), hit, 999);
    });

    /// <summary>What a match of each shape makes when a piece is dragged into the middle.</summary>
    [Theory]
    [InlineData("match_3", "|...R...|.RR....", 3, 2, ' ')]
    [InlineData("match_4", "|...R...|.RR.R..", 3, 2, 'h')]
    [InlineData("match_4_column", "...R...|...R...|..R....|...R...", 2, 3, 'v')]
    [InlineData("match_square", "|...R...|....R..|...RR..", 3, 2, 'm')]
    [InlineData("match_corner", "|...R...|.RR....|...R...|...R...", 3, 2, 't')]
    [InlineData("match_5", "|...R...|.RR.RR.", 3, 2, 'a')]
    public void Matches(string name, string rows, int fromX, int fromY, char made) => Show(name, board =>
    {
        board.Begin(board.Read(Colours('|' + rows)));
        board.Drag(fromX, fromY, Middle, Middle);
        board.Film(0.9, 10);
        board.Settle();
        board.Film(0.2, 1);
        Assert.Equal(rows.Count('R'), board.Gone('R'));
        if (made != ' ') Assert.Equal(1, board.Count(made));
    });

    /// <summary>Obstacles stand to both sides of a column of blasts, which are set off one after the other.</summary>
    /// <param name="kinds">Letters of the obstacles in the middle row.</param>
    /// <param name="hits">How many blasts it takes.</param>
    [Theory]
    [InlineData("crates", TileLayer.Center, "CCCC", 3)]
    [InlineData("rocks", TileLayer.Center, "KKKK", 3)]
    [InlineData("gifts", TileLayer.Center, "WW", 2)]
    [InlineData("cabbages", TileLayer.Center, "EEEE", 4)]
    [InlineData("ice", TileLayer.Upper, "iiii", 3)]
    [InlineData("webs", TileLayer.Upper, "wwww", 1)]
    [InlineData("leaves", TileLayer.Upper, "ffff", 3)]
    [InlineData("jam", TileLayer.Lower, "jjjj", 2)]
    [InlineData("sand", TileLayer.Lower, "ssss", 1)]
    public void Obstacles(string name, TileLayer layer, string kinds, int hits) => Show(name, board =>
    {
        string row = kinds[..(kinds.Length / 2)].PadLeft(Middle, '.') + '.' + kinds[(kinds.Length / 2)..].PadRight(Middle, '.');
        var level = board.Read(Colours("...h|...h|...h|...h"));
        foreach (var (letter, x) in row.Select((letter, x) => (letter, x)))
            if (letter != '.') level.Put(layer, x, Middle, new ObstacleTile { index = board.Blocks[letter] });
        board.Begin(level);
        for (int i = 0; i < hits; i++)
        {
            board.Tap(Middle, Middle);
            board.Film(0.45, 1);
            board.Film(0.3, 12 / hits - 2);
            board.Settle();
            board.Film(0.1, 1);
        }
        Assert.Equal(kinds.Length, kinds.Distinct().Sum(board.Gone));
    });

    /// <summary>A board on which nothing matches, with other pieces laid over it.</summary>
    /// <param name="pieces">Rows from the top; "." leaves what is there.</param>
    private static string Colours(string pieces = "")
    {
        string[] rows = pieces.Split('|');
        return string.Join('\n', Enumerable.Range(0, Width).Select(y => string.Concat(Enumerable.Range(0, Width).Select(x => At(x, y)))));

        char At(int x, int y) => y < rows.Length && x < rows[y].Length && rows[y][x] is not '.' and var piece ? piece : "GBYPO"[(x + 2 * y) % 5];
    }

    private static void Show(string name, Action<ShownBoard> play) => MainThread.Run(() =>
    {
        using var board = new ShownBoard(name);
        play(board);
    });
}
