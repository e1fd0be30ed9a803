using System.Globalization;
using System.Numerics;
using Brambello.Game.Net;

namespace Brambello.App;

/// <summary>The command line options of <c>./play</c>.</summary>
internal sealed record Arguments
{
    private const string KickStartScene = "KickStartScene", SimulatorScene = "SimulatorScene";

    public const string Usage = """
        Usage: ./play [options]
          --script FILE   plays a script, one step a line, and ends
          --headless      plays the script without a window
          --data DIR      keeps settings and saves in this folder
          --seed N        draws the same random numbers each time
          --date DAY      begins at noon of this day, such as 2027-01-15, for scripts that need its events
          --serve PORT    runs the server alone, for games that join it
          --server HOST   joins a server, such as 127.0.0.1:4000 or https://example.org, with saves of its own
          --content DIR   lets the server hand out this folder of packed content
          --no-tutorials  starts no tutorial, for scripts that are about something else
          --gallery       shows the game's windows one by one
          --stage N       plays one stage at once, such as 7, and saves nothing
          --simulator     lets stages play themselves; with --headless it plays the saved tasks and ends
          --developer     shows the developer's components: camera shakes, frame rate, log and more
          --sandbox       opens a small world of its own, for trying out grounds, animals and daylight
        """;

    public string? Script { get; private init; }
    public bool Headless { get; private init; }
    public string? DataFolder { get; private init; }
    public int? Seed { get; private init; }
    public DateTimeOffset? Date { get; private init; }
    public ushort? ServePort { get; private init; }
    public ServiceAddress? Server { get; private init; }
    public string? ContentFolder { get; private init; }
    public bool NoTutorials { get; private init; }
    public bool Gallery { get; private init; }
    public short? Stage { get; private init; }
    public bool Help { get; private init; }

    /// <summary>The scene of a developer's tool, which takes the place of the game's first one.</summary>
    public string? ToolScene { get; private init; }

    public bool Simulator => ToolScene == SimulatorScene;

    /// <summary>Shows or tries out a part of the game, and leaves the player's saves alone.</summary>
    public bool IsTool => Gallery || ToolScene is not null;

    /// <exception cref="ArgumentException">Tells in words for the player what is wrong.</exception>
    public static Arguments Parse(ReadOnlySpan<string> words)
    {
        var read = new Arguments();
        while (words.Length > 0)
        {
            (read, int used) = words switch
            {
                ["--help" or "-h", ..] => (read with { Help = true }, 1),
                ["--headless", ..] => (read with { Headless = true }, 1),
                ["--no-tutorials", ..] => (read with { NoTutorials = true }, 1),
                ["--gallery", ..] => (read with { Gallery = true }, 1),
                ["--simulator", ..] => (read with { ToolScene = SimulatorScene }, 1),
                ["--developer", ..] => (read with { ToolScene = "DeveloperScene" }, 1),
                ["--sandbox", ..] => (read with { ToolScene = "SandboxTitleScene" }, 1),
                ["--script", var file, ..] => (read with { Script = file }, 2),
                ["--data", var folder, ..] => (read with { DataFolder = folder }, 2),
                ["--seed", _, ..] => (read with { Seed = Whole<int>(words) }, 2),
                ["--date", var day, ..] => (read with { Date = Noon(day) }, 2),
                ["--stage", _, ..] => (read with { Stage = Whole<short>(words), ToolScene = KickStartScene }, 2),
                ["--serve", _, ..] => (read with { ServePort = Whole<ushort>(words) }, 2),
                ["--server", var address, ..] => (read with { Server = Address(address) }, 2),
                ["--content", var folder, ..] => (read with { ContentFolder = folder }, 2),
                ["--script" or "--data" or "--seed" or "--date" or "--serve" or "--server" or "--content" or "--stage"] =>
                    throw new ArgumentException($"{words[0]} needs a value after it."),
                _ => throw new ArgumentException($"There is no option \"{words[0]}\".\n{Usage}"),
            };
            words = words[used..];
        }

        if (read is { Headless: true, Script: null, Help: false, Simulator: false })
            throw new ArgumentException("--headless needs a --script: without a window nobody else can play.");
        if (read is { Stage: not null, ToolScene: not KickStartScene })
            throw new ArgumentException("--stage goes with no other tool.");
        if (read is { Server: not null } and ({ ServePort: not null } or { ContentFolder: not null }))
            throw new ArgumentException("--server starts no server, so it goes with neither --serve nor --content.");

        return read;
    }

    private static ServiceAddress Address(string word) =>
        ServiceAddress.Parse(word) ?? throw new ArgumentException($"\"{word}\" is no server: one on another machine begins with https://.");

    private static DateTimeOffset Noon(string day) => DateOnly.TryParseExact(day, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
        ? new(date, new(12, 0), TimeSpan.Zero)
        : throw new ArgumentException($"\"{day}\" is no day such as 2027-01-15.");

    private static T Whole<T>(ReadOnlySpan<string> words) where T : struct, INumber<T> =>
        T.TryParse(words[1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new ArgumentException($"\"{words[1]}\" is no number that {words[0]} can take.");
}
