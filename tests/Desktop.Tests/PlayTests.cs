/*
 * Runs the built program in a process of its own, with a script of steps, and judges it by its
 * exit code, its output and the files it leaves. Play writes the script into a temporary folder,
 * starts the program there and waits for its end. Tests that need a damaged data folder prepare it
 * before they call Play.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Brambello.Desktop.Tests;

/// <summary>Starts the whole program, as the play command does.</summary>
public sealed class PlayTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each case, so no case sees the files of another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_script_plays_in_the_window_and_takes_pictures()
    {
        var (code, output, errors) = Play("wait 0.1\ntap 540,960\nlog done\nshot pictures/a.png", "--seed", "1");
        Assert.Equal("", errors);
        Assert.Equal(0, code);
        Assert.Contains("done", output);
        using var picture = SKBitmap.Decode(Path.Combine(folder, "pictures/a.png"));
        Assert.Equal((1080, 1920), (picture.Width, picture.Height));
    }

    [Fact]
    public void The_common_windows_open_and_close()
    {
        // Climbs from the folder of the test program until the solution file is found, since the
        // script is read from the source tree.
        string? root = AppContext.BaseDirectory;
        while (root is not null && !File.Exists(Path.Combine(root, "Brambello.slnx")))
            root = Path.GetDirectoryName(root);
        var (code, _, errors) = Play(File.ReadAllText(Path.Combine(root!, "tests/scripts/windows.txt")), "--gallery", "--seed", "1");
        Assert.Equal("", errors);
        Assert.Equal(0, code);
        Assert.True(Directory.GetFiles(Path.Combine(folder, "pictures")).Length > 10);
    }

    [Theory]
    [InlineData("log one\nuntil never 0.1", "line 2: \"never\"")]
    [InlineData("log one\n\nfly", "line 3: There is no step \"fly\"")]
    public void A_script_that_fails_names_its_line(string script, string message)
    {
        var (code, _, errors) = Play(script, "--headless");
        Assert.Equal(1, code);
        Assert.Contains(message, errors);
    }

    [Fact]
    public void A_stage_that_does_not_exist_is_named()
    {
        var (code, _, errors) = Play("wait 10", "--headless", "--stage", "9999");
        Assert.Equal(1, code);
        Assert.Contains("There is no stage 9999", errors);
    }

    [Theory]
    [InlineData("the folder of the saves")]
    [InlineData("the id of the device")]
    public void A_data_folder_that_refuses_the_first_file_is_named(string refused)
    {
        string data = Directory.CreateDirectory(Path.Combine(folder, "data")).FullName;
        // A file takes the place of the folder "local", or a folder the place of the file
        // "device", so the program can't create what it needs there.
        if (refused == "the folder of the saves")
        {
            File.WriteAllText(data + "/local", "");
        }
        else
        {
            Directory.CreateDirectory(data + "/device");
        }

        var (code, _, errors) = Play("wait 10", "--headless");
        Assert.Equal(1, code);
        Assert.Contains("can't use its data folder", errors);
    }

    [Fact]
    public void A_save_that_the_disk_does_not_hand_out_is_named_in_one_sentence()
    {
        // A folder can't be read as a file.
        Directory.CreateDirectory(Path.Combine(folder, "data/local", new string('a', 32), "pinfo.json"));
        var (code, _, errors) = Play("wait 10", "--headless");
        Assert.Equal(1, code);
        Assert.StartsWith("The saved game can't be read", errors);
        Assert.Single(errors.Trim().Split('\n'));
    }

    [Theory]
    [InlineData("--stage", "1")]
    [InlineData("--gallery")]
    public void A_tool_leaves_the_players_saves_alone(params string[] tool)
    {
        var (code, _, errors) = Play("wait 1", ["--headless", .. tool]);
        Assert.Equal((0, ""), (code, errors));
        // Not even an empty data folder may be left behind.
        Assert.False(Directory.Exists(Path.Combine(folder, "data")));
    }

    [Fact]
    public void Settings_outlive_the_game()
    {
        // The result isn't needed; the settings are read from the disk after the process has
        // ended.
        Play("wait 0.5", "--headless");
        Assert.Contains("\"PREFS_NEW_USER\": 1", File.ReadAllText(Path.Combine(folder, "data/settings.json")));
    }

    private (int Code, string Output, string Errors) Play(string script, params string[] options)
    {
        File.WriteAllText(Path.Combine(folder, "script.txt"), script);
        // The last folder of the path names the configuration, and the program is taken from the
        // same one. The separator at the end has to go first, or GetFileName would return an empty
        // string.
        string configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        string program = Path.Combine(AppContext.BaseDirectory, "../../App", configuration, "App.dll");
        using var process = Process.Start(new ProcessStartInfo("dotnet", [program, "--script", "script.txt", "--data", "data", .. options])
        {
            WorkingDirectory = folder,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Errors are read in the background while the output is read here. Read one after the
        // other, a full error pipe would stop the program while this side still waits for its
        // output to end.
        var errors = process.StandardError.ReadToEndAsync();
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, output, errors.Result);
    }
}
