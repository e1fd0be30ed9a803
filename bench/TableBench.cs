using System.Text;
using BenchmarkDotNet.Attributes;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Bench;

/// <summary>
/// The archive tables as they are, with their stages and texts repeated up to 5,000 rows.
/// The first load of a process takes some 100 ms more, in which the runtime compiles.
/// </summary>
[InProcess, MemoryDiagnoser]
public class TableBench
{
    private readonly Dictionary<string, byte[]?> files = [];

    private void Enter()
    {
        new Run().Enter();
        Run.Of<TextAssets>().FromArchives = path => files.TryGetValue(path, out byte[]? text) ? text : files[path] = Read(path);
    }

    private static byte[]? Read(string path)
    {
        byte[]? file = ContentFiles.Read(path);
        if (file is null || path is not ("tables/stage.csv" or "tables/stage_normal.csv" or "tables/text_en.csv"))
            return file;

        string text = Encoding.UTF8.GetString(file);
        string row = text.Split('\n')[1];
        var more = Enumerable.Range(20000, 1300).Select(index => index + row[row.IndexOf(',')..]);
        return Encoding.UTF8.GetBytes(text + string.Join('\n', more));
    }

    [GlobalSetup(Targets = [nameof(FindText), nameof(FindRecord)])]
    public void Load()
    {
        Enter();
        LoadAll();
    }

    [GlobalSetup(Target = nameof(LoadAll))]
    public void ReadFiles()
    {
        Load();
        Enter();
    }

    [Benchmark]
    public int LoadAll()
    {
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }

        return GameTableManager.Instance.GetTableCount<TextTable>();
    }

    [Benchmark]
    public string FindText() => GameTableManager.GetText(1200002);

    [Benchmark]
    public int FindRecord() => GameTableManager.GetNullableData<BlockData>(101)!.Value.score;
}
