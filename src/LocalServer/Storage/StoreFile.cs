using Brambello.Engine.Hosting;
using Microsoft.Data.Sqlite;

namespace Brambello.LocalServer.Storage;

/// <summary>Opens the store of a server that must start whatever has become of its file.</summary>
public static class StoreFile
{
    /// <summary>What SQLite keeps beside a database. Under the renamed database's name they still belong to it.</summary>
    private static readonly string[] sideFiles = ["", "-wal", "-shm", "-journal"];

    /// <summary>A damaged store is renamed, and a new one begins in its place, as after a lost one.</summary>
    /// <exception cref="IOException">It is in use, or can't be read or written.</exception>
    public static Store Open(string file)
    {
        try
        {
            return new(file);
        }
        catch (IOException e) when (e.InnerException is SqliteException { SqliteErrorCode: Store.Corrupt or Store.NotADatabase })
        {
            Log.Warning($"A damaged store is kept as {SetAside(file)}, and a new one begins. {e.Message}");
            return new(file);
        }
    }

    private static string SetAside(string file)
    {
        string name = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.damaged{number}").First(static free => !File.Exists(free));
        foreach (string side in sideFiles)
            if (File.Exists(file + side))
                File.Move(file + side, name + side);
        return name;
    }
}
