namespace Brambello.Engine.Hosting;

public enum LogLevel { Info, Warning, Error }

public sealed record LogEntry(LogLevel Level, string Text, Exception? Exception = null)
{
    public override string ToString() => Exception is null ? $"{Level}: {Text}" : $"{Level}: {Text}\n{Exception}";
}

/// <summary>The log of the present run. It keeps the latest entries and hands each to the host's sink.</summary>
public sealed class Log
{
    private const int Kept = 1000;

    private readonly Queue<LogEntry> entries = new();
    private Action<LogEntry>? sink;

    private static Log Instance => Run.Of<Log>();

    /// <summary>The latest entries, oldest first.</summary>
    public static IReadOnlyCollection<LogEntry> Entries => Instance.entries;

    /// <summary>Receives every entry as well; the host sets it.</summary>
    public static Action<LogEntry>? Sink
    {
        get => Instance.sink;
        set => Instance.sink = value;
    }

    public static void Info(string text) => Write(new(LogLevel.Info, text));

    public static void Warning(string text) => Write(new(LogLevel.Warning, text));

    public static void Error(string text) => Write(new(LogLevel.Error, text));

    /// <param name="context">What it concerns, such as an object of the scene.</param>
    public static void Exception(Exception exception, object? context = null) =>
        Write(new(LogLevel.Error, context is null ? exception.Message : $"{context}: {exception.Message}", exception));

    /// <param name="text">What has failed.</param>
    public static void Exception(string text, Exception exception) => Write(new(LogLevel.Error, text, exception));

    /// <summary>Prints a line for whoever started the game. Their terminal may be closed by now, or the disk full that keeps its output.</summary>
    public static void Print(object line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A report must never be what brings the game down.
        }
    }

    private static void Write(LogEntry entry)
    {
        if (!Run.IsPlaying)
        {
            // A background thread has no run.
            Print(entry);
            return;
        }

        var log = Instance;
        if (log.entries.Count == Kept)
            log.entries.Dequeue();
        log.entries.Enqueue(entry);
        log.sink?.Invoke(entry);
    }
}
