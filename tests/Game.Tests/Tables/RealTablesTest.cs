using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Tables;

/// <summary>A run with the game's real tables, which gathers what is wrong with them.</summary>
public abstract class RealTablesTest : RunTest
{
    protected RealTablesTest()
    {
        Run.Of<TextAssets>().FromArchives = path => Read(Bundle, "assets/datas/" + path);
        Run.Of<TextAssets>().BuiltIn = path => Read(BuiltIn, Path.ChangeExtension(path, null));
    }

    protected static Archive BuiltIn { get; } = Archive.Open(Content("resources"));
    protected static Archive Bundle { get; } = Archive.Open(Content("assetbundles/tables"));
    protected static GameTableManager Tables => GameTableManager.Instance;

    protected HashSet<string> FilesRead { get; } = [];
    protected List<string> Faults { get; } = [];

    protected static string Content(string name) => Path.Combine(AppContext.BaseDirectory, "content", name);

    protected static void Load()
    {
        foreach (object? _ in Tables.LoadResourcesTables())
        {
        }

        foreach (object? _ in Tables.LoadBundleTables())
        {
        }
    }

    protected static IEnumerable<T> Rows<T>() => Tables.FindTable<T>()!;

    /// <summary>Each id but 0 must have its row.</summary>
    protected void Named<T>(string table, params int[] ids)
    {
        foreach (int id in ids)
            Check(id == 0 || Tables.ContainsKey<T>(id), $"{table} names {typeof(T).Name} {id}");
    }

    protected void Text(string table, params int[] ids)
    {
        foreach (int id in ids)
            Check(id == 0 || GameTableManager.GetText(id).Length > 0, $"{table} names text {id}");
    }

    protected void Group(string table, params int[] groups)
    {
        foreach (int group in groups)
            Check(Tables.GetGachaGroup(group) is not null, $"{table} names gacha group {group}");
    }

    protected void Check(bool holds, string fault)
    {
        if (!holds)
            Faults.Add(fault);
    }

    private byte[]? Read(Archive archive, string path)
    {
        if (archive.Find(path) is not { } entry)
            return null;
        FilesRead.Add(entry.Path);
        return archive.Read(entry);
    }
}
