using System.Text;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Game.Assets;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Core;

/// <summary>Loads the run's text assets by path. Each function returns null when there is none.</summary>
public sealed class TextAssets
{
    public Func<string, byte[]?> FromArchives { get; set; } = path => ResourcesManager.Load<byte[]>(path, bundle: true);
    public Func<string, byte[]?> BuiltIn { get; set; } = path => ResourcesManager.Load<byte[]>(path, bundle: false);
}

/// <summary>Text readers over assets and files, and the JSON files of records.</summary>
public static class FileUtils
{
    /// <summary>A reader over a text asset or a file on disk, null when it can't be opened. A byte-order mark wins over the encoding.</summary>
    public static StreamReader? CreateStreamReader(string filePath, Encoding encoding, bool bundle)
    {
        try
        {
            if (!bundle)
                return new StreamReader(filePath, encoding);
            return Run.Of<TextAssets>().FromArchives(filePath) is { } bytes ? new StreamReader(new MemoryStream(bytes), encoding) : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>The records of a text asset in the archives, null when it is missing.</summary>
    /// <exception cref="System.Text.Json.JsonException">Anything in it does not fit.</exception>
    public static T? LoadJsonFile<T>(string path, JsonRecords records) where T : class =>
        LoadJsonText(path) is { } text ? records.Read<T>(text) : null;

    /// <summary>A text asset in the archives that holds JSON, null when it is missing.</summary>
    public static string? LoadJsonText(string path)
    {
        using var reader = CreateStreamReader(path, Encoding.ASCII, bundle: true);
        return reader?.ReadToEnd();
    }

    /// <inheritdoc cref="LoadJsonFile"/>
    public static T? LoadJsonResource<T>(string path, JsonRecords records) where T : class
    {
        if (Run.Of<TextAssets>().BuiltIn(path) is not { } bytes)
            return null;
        using var reader = new StreamReader(new MemoryStream(bytes));
        return records.Read<T>(reader.ReadToEnd());
    }

    public static void SaveJsonFile<T>(string path, T data, JsonRecords records) where T : class =>
        AtomicFile.WriteText(path, records.Write(data) + "\n");
}
