using System.Text.Json;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Files;

/// <summary>
/// Small values by key that outlive the run. Without a file they live in memory alone.
/// The host calls <see cref="SaveChanges"/> about once a second, and disposes the store when the run ends.
/// </summary>
public sealed class SettingsStore : IDisposable
{
    private readonly string? path;
    private readonly Dictionary<string, object> values = [];
    private bool changed;

    public SettingsStore()
    {
    }

    public SettingsStore(string path)
    {
        this.path = path;
        Load(path);
    }

    public bool Has(string key) => values.ContainsKey(key);

    public int GetInt(string key) => values.GetValueOrDefault(key) as int? ?? 0;

    public float GetFloat(string key) => values.GetValueOrDefault(key) switch
    {
        float value => value,
        int whole => whole,
        _ => 0,
    };

    public string GetText(string key) => values.GetValueOrDefault(key) as string ?? "";

    public void Set(string key, int value) => Put(key, value);

    /// <summary>What is no finite number is kept as 0.</summary>
    public void Set(string key, float value) => Put(key, float.IsFinite(value) ? value : 0);

    public void Set(string key, string value) => Put(key, value);

    public void Delete(string key) => changed |= values.Remove(key);

    /// <summary>Writes the file when something changed; a failure is logged and tried again next time.</summary>
    public void SaveChanges()
    {
        if (!changed || path is null)
            return;

        try
        {
            AtomicFile.WriteBytes(path, Serialise());
            changed = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
        }
    }

    /// <summary>Writes what has changed until now.</summary>
    public void Dispose() => SaveChanges();

    private void Put(string key, object value)
    {
        if (values.TryGetValue(key, out object? old) && old.Equals(value))
            return;
        values[key] = value;
        changed = true;
    }

    private ReadOnlySpan<byte> Serialise()
    {
        var buffer = new MemoryStream();
        using (var json = new Utf8JsonWriter(buffer, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in values)
            {
                if (value is string text)
                    json.WriteString(key, text);
                else if (value is int whole)
                    json.WriteNumber(key, whole);
                else if (value is float number)
                    json.WriteNumber(key, number);
            }

            json.WriteEndObject();
        }

        return buffer.GetBuffer().AsSpan(0, (int)buffer.Length);
    }

    private void Load(string path)
    {
        if (!File.Exists(path))
            return;

        try
        {
            // Some editors begin a text with a mark that the parser refuses; reading it as text takes that off.
            using var json = JsonDocument.Parse(File.ReadAllText(path));
            foreach (var entry in json.RootElement.EnumerateObject())
                values[entry.Name] = Read(entry.Value);
        }
        catch (Exception e)
        {
            values.Clear();
            Log.Warning($"The settings can't be read and start anew: {e.Message}");
            SetAside(path);
        }
    }

    private static object Read(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString()!,
        JsonValueKind.Number => value.TryGetInt32(out int whole) ? (object)whole : value.GetSingle(),
        _ => throw new JsonException($"A setting is no {value.ValueKind}."),
    };

    private static void SetAside(string path)
    {
        try
        {
            File.Move(path, path + ".broken", overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
        }
    }
}
