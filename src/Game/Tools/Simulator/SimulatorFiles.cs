/*
 * Loads and saves the simulator's task list and configuration as JSON in one resource folder. Both
 * readers go through Read, which parses the file and then applies a check of its own for each kind
 * of content. Callers get either content that passed the check or null, and Write logs a failed
 * save instead of throwing it for the two exception types it catches.
 */
using System.Text.Json;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Tools.Simulator;

/// <summary>The files in which tasks and configuration are kept. One that can't be read or written is named in the log.</summary>
public static class SimulatorFiles
{
    /// <summary>
    /// Lists the record types that these files are made of. Unknown keys are refused rather than
    /// skipped.
    /// </summary>
    private static readonly JsonRecords records = new("Simulator",
        typeof(PuzzleSimulatorConfig), typeof(PuzzleSimulateProperty), typeof(CharSetData), typeof(AIPatternSetData), typeof(AIPatternMixingData),
        typeof(AIPatternMatchingData), typeof(AIPatternPerformSpecialData), typeof(AIPatternPerformSkillData))
    { RefusesUnknownKeys = true };

    public static string TaskFile => Folder + "/0_task.json";

    public static string ConfigFile => Folder + "/0_conf.json";

    public static string UsualLogFolder => ResourceUtils.ToRootPath("../SimulatorLogs");

    private static string Folder => ResourceUtils.ToRootPath("Editor/Resources/Simulator");

    /// <summary>Returns null when the file is missing or damaged.</summary>
    public static List<PuzzleSimulateProperty>? ReadTasks() =>
        Read<List<PuzzleSimulateProperty>>(TaskFile, static tasks => tasks.TrueForAll(static task => task is { IsPlayable: true }));

    /// <inheritdoc cref="ReadTasks"/>
    public static PuzzleSimulatorConfig? ReadConfig() => Read<PuzzleSimulatorConfig>(ConfigFile, static config => Enum.IsDefined(config.mLogFormatType));

    public static void Write<T>(string file, T content) where T : class
    {
        try
        {
            // Creates the folder of the two files above, whatever path is passed, so the target is
            // expected to lie in it.
            Directory.CreateDirectory(Folder);
            FileUtils.SaveJsonFile(file, content, records);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} can't be written: {e.Message}");
        }
    }

    private static T? Read<T>(string file, Predicate<T> isSound) where T : class
    {
        // A missing file gives null without a log entry; only one that exists but fails is logged.
        if (!File.Exists(file))
            return null;

        try
        {
            // Content that parses to null or fails its check is thrown as a JsonException and
            // caught just below, so it ends like broken JSON. One unplayable or null task rejects
            // the whole list, while an empty list passes.
            return records.Read<T>(File.ReadAllText(file)) is { } read && isSound(read) ? read : throw new JsonException("A setting is missing or unknown.");
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} can't be read: {e.Message}");
            return null;
        }
    }
}
