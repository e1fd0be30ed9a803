using System.Data;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Brambello.LocalServer.Storage;

/// <summary>The server's database. One thread at a time uses it; values stand in statements as ?1, ?2 and so on.</summary>
public sealed class Store : IDisposable
{
    public const string InMemory = ":memory:";

    /// <summary>SQLite's codes for a damaged file. A locked one or a full disk has others.</summary>
    internal const int Corrupt = 11, NotADatabase = 26;

    private readonly SqliteConnection database;

    /// <summary>Compiling a statement takes longer than running it, and their texts are few.</summary>
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private SqliteTransaction? transaction;

    /// <summary>Opens the file, which no other process can use meanwhile, and brings its tables up to date.</summary>
    /// <exception cref="IOException">It is in use or damaged.</exception>
    public Store(string file)
    {
        // A pool would keep the file open after the server's end.
        database = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true, DefaultTimeout = 1 }.ToString());

        try
        {
            database.Open();
            Run("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
            Check();
            Change(Migrate);
            Id = Ask<long>("SELECT id FROM store");
        }
        catch (SqliteException e)
        {
            Dispose();
            throw new IOException($"The server's store {file} can't be opened: {e.Message}", e);
        }
    }

    /// <summary>Tells this store from one that was lost before it. It is never 0.</summary>
    public long Id { get; }

    /// <summary>A full disk or a damaged page makes SQLite end the whole transaction, and what came next would be kept at once.</summary>
    private bool IsChanging => raw.sqlite3_get_autocommit(database.Handle) == 0;

    /// <summary>When it returns the disk has all of the change; when it throws, none.</summary>
    public T Change<T>(Func<T> change)
    {
        using var open = database.BeginTransaction();
        transaction = open;
        try
        {
            var result = change();
            open.Commit();
            return result;
        }
        finally
        {
            transaction = null;
        }
    }

    /// <summary>Makes a part of a change. When it fails, the change goes on without it.</summary>
    /// <returns>Why it failed; null when it didn't.</returns>
    public Exception? Try(Action part)
    {
        const string Start = "start";
        transaction!.Save(Start);
        try
        {
            part();
            return null;
        }
        catch (Exception e) when (IsChanging)
        {
            transaction.Rollback(Start);
            return e;
        }
    }

    /// <summary>How many rows it changed.</summary>
    public int Run(string statement, params ReadOnlySpan<object?> values) => Command(statement, values).ExecuteNonQuery();

    /// <summary>The first value of the first row, a long, string or byte[]; the default when there is none.</summary>
    public T? Ask<T>(string query, params ReadOnlySpan<object?> values) =>
        Command(query, values).ExecuteScalar() is { } value and not DBNull ? (T)value : default;

    public List<T> List<T>(Func<IDataRecord, T> read, string query, params ReadOnlySpan<object?> values)
    {
        using var rows = Command(query, values).ExecuteReader();
        List<T> list = [];
        while (rows.Read())
            list.Add(read(rows));
        return list;
    }

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        database.Dispose();
    }

    /// <summary>Damage in the middle of the file would else come to light in some request, at every start anew.</summary>
    private void Check()
    {
        if (Ask<string>("PRAGMA integrity_check(1)") is { } finding and not "ok")
            throw new SqliteException(finding.ReplaceLineEndings(" "), Corrupt);
    }

    /// <summary>Runs the files of the folder Schema that this store has not seen, in the order of their names.</summary>
    private int Migrate()
    {
        var assembly = typeof(Store).Assembly;
        string[] steps = [.. assembly.GetManifestResourceNames().Where(static name => name.EndsWith(".sql")).Order(StringComparer.Ordinal)];
        for (long version = Ask<long>("PRAGMA user_version"); version < steps.Length; version++)
        {
            using var step = new StreamReader(assembly.GetManifestResourceStream(steps[version])!);
            Run(step.ReadToEnd());
            Run($"PRAGMA user_version = {version + 1}");
        }

        return steps.Length;
    }

    private SqliteCommand Command(string text, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(text, out var command))
            commands[text] = command = new(text, database);
        command.Transaction = transaction;
        command.Parameters.Clear();
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }
}
