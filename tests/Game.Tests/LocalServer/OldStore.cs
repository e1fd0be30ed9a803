using Brambello.LocalServer.Storage;
using Microsoft.Data.Sqlite;

namespace Brambello.Game.Tests.LocalServer;

internal static class OldStore
{
    /// <summary>Makes a store as an earlier version of the server has left it, which knew only the first files of the schema.</summary>
    public static void Make(string file, int schemaFiles, string rows)
    {
        var assembly = typeof(Store).Assembly;
        var steps = assembly.GetManifestResourceNames().Where(static name => name.EndsWith(".sql")).Order(StringComparer.Ordinal).Take(schemaFiles);
        using var store = new SqliteConnection($"Data Source={file};Pooling=False");
        store.Open();
        foreach (string step in steps)
        {
            using var text = new StreamReader(assembly.GetManifestResourceStream(step)!);
            Run(text.ReadToEnd());
        }

        Run(rows);
        Run($"PRAGMA user_version = {schemaFiles}");

        void Run(string statements)
        {
            using var command = new SqliteCommand(statements, store);
            command.ExecuteNonQuery();
        }
    }
}
