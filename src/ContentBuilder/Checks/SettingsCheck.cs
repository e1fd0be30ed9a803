using System.Text.Json;
using Brambello.Engine.Tweens;
using Brambello.Game.Core.Json;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Finds the settings that the game would pass over: it has no field of their name, or can't read their value.</summary>
internal static class SettingsCheck
{
    public static void Check<T>(string file, Problems problems) where T : class
    {
        if (!File.Exists(file))
            return;

        var records = new JsonRecords("", typeof(T)) { RefusesUnknownKeys = true };
        string[] lines = File.ReadAllLines(file);
        using var settings = JsonDocument.Parse(string.Join('\n', lines));
        foreach (var setting in settings.RootElement.EnumerateObject())
            if (FaultOf<T>(setting, records) is { } fault)
                problems.Add(file, Array.FindIndex(lines, line => line.Contains($"\"{setting.Name}\"")) + 1, fault);
    }

    private static string? FaultOf<T>(JsonProperty setting, JsonRecords records) where T : class
    {
        if (setting.Name.EndsWith("Curve", StringComparison.Ordinal) && !Curve.TryParse(setting.Value.ToString(), out _))
            return $"There is no curve \"{setting.Value}\".";

        try
        {
            records.Read<T>($$"""{ "{{setting.Name}}": {{setting.Value.GetRawText()}} }""");
            return null;
        }
        catch (JsonException error)
        {
            return error.Message;
        }
    }
}
