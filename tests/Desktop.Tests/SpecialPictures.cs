namespace Brambello.Desktop.Tests;

/// <summary>Every special and every combo, to be looked at.</summary>
public sealed class SpecialPictures
{
    private const string Rows = """
        RGBYPORGB
        YPORGBYPO
        GBYPORGBY
        PORGBYPOR
        BYPORGBYP
        ORGBYPORG
        YPORGBYPO
        GBYPORGBY
        PORGBYPOR
        """;

    /// <param name="pieces">What stands in the middle, from left to right. One piece is tapped; of two the left one is dragged onto the other.</param>
    /// <param name="seconds">How long it takes.</param>
    [Theory]
    [InlineData("blast_row", "h", 1)]
    [InlineData("blast_column", "v", 1)]
    [InlineData("bomb", "t", 1)]
    [InlineData("missile", "m", 1.5)]
    [InlineData("rainbow", "aR", 2.4)]
    [InlineData("two_blasts", "hv", 1.2)]
    [InlineData("blast_and_bomb", "ht", 1.2)]
    [InlineData("two_bombs", "tt", 1.2)]
    [InlineData("two_missiles", "mm", 2)]
    [InlineData("missile_and_bomb", "mt", 2)]
    [InlineData("rainbow_and_blast", "ah", 3)]
    [InlineData("rainbow_and_bomb", "at", 3)]
    [InlineData("rainbow_and_missile", "am", 3)]
    [InlineData("two_rainbows", "aa", 3)]
    public void Specials_are_seen(string name, string pieces, double seconds) => MainThread.Run(() =>
    {
        const int middle = 4, pictures = 10;
        string[] rows = Rows.Split('\n', StringSplitOptions.TrimEntries);
        rows[middle] = rows[middle][..middle] + pieces + rows[middle][(middle + pieces.Length)..];
        using var board = new ShownBoard($"specials/{name}", string.Join('\n', rows));
        board.Shoot(0);
        if (pieces.Length == 1) board.Tap(middle, middle);
        else board.Drag(middle, middle, middle + 1, middle);
        for (int i = 1; i < pictures; i++) board.Shoot(seconds / pictures);
        board.Settle();
        board.Shoot(0);
        Assert.True(board.Score > 0);
    });
}
