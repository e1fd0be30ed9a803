using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Events.Marble;
using Brambello.Game.Sandbox;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Loads the tables as the game does, and reports their mistakes.</summary>
internal sealed partial class TableCheck(string folder, Problems problems)
{
    private const string WindowTable = "uitemplate.csv";

    private readonly string builtInFolder = Path.Combine(folder, "system");

    private static GameTableManager Tables => GameTableManager.Instance;

    public void CheckCells()
    {
        Watch(builtInFolder, static () => Finish(Tables.LoadResourcesTables()));
        Watch(builtInFolder, SandboxScenes.LoadTables);
        Watch(folder, static () => Finish(Tables.LoadBundleTables()));
    }

    /// <summary>Each row of the windows' tables needs a class of its number, and at its path a template of that class.</summary>
    public void CheckWindows(SceneWorld world)
    {
        foreach (var row in Rows<ResourceUITemplateTable>().Concat(Rows<UITemplateTable>()))
        {
            if (FaultOf(row, world) is not { } fault)
                continue;
            string file = Path.Combine(row is ResourceUITemplateTable ? builtInFolder : folder, WindowTable);
            problems.Add(file, LineOfKey(file, row.GetIndex()), fault);
        }
    }

    /// <summary>A misspelt window would open without its goods bar.</summary>
    public void CheckWidgetSwitches()
    {
        string file = Path.Combine(folder, "widget_switch.csv");
        foreach (var row in Tables.FindTable<GoodsShowWidgetTable>() ?? Enumerable.Empty<GoodsShowWidgetTable>())
            if (row.templateName is { Length: > 0 } window && !UIManager.Instance.mResource.All.ContainsKey(window))
                problems.Add(file, LineOfKey(file, row.index), $"There is no window {window}.");
    }

    /// <summary>Every throw of the dice board has to end on a cell that keeps the piece.</summary>
    public void CheckDiceBoard()
    {
        if (MarbleBoard.FindCircle(MarbleBoard.Cells()) is not { } cell)
            return;
        string file = Path.Combine(folder, "e_marble_board.csv");
        problems.Add(file, LineOfKey(file, cell.index), $"The move cell {cell.index} leads in a circle.");
    }

    /// <summary>Reports what is logged while the tables of this folder are read.</summary>
    public void Watch(string sources, Action read)
    {
        Log.Sink = entry =>
        {
            if (entry.Level != LogLevel.Info)
                Report(entry.Text, sources);
        };
        read();
        Log.Sink = null;
    }

    public static int LineOfKey(string file, long key) =>
        File.Exists(file) ? Array.FindIndex(File.ReadAllLines(file), line => line.StartsWith($"{key},", StringComparison.Ordinal)) + 1 : 0;

    private static IEnumerable<iUITemplate> Rows<T>() => Tables.FindTable<T>()?.Cast<iUITemplate>() ?? [];

    private static string? FaultOf(iUITemplate row, SceneWorld world)
    {
        string path = row.GetPath();
        var entry = row.GetBundle()
            ? world.Assets.Archives.Select(archive => archive.Find("assets/datas/" + path, AssetKind.Template)).OfType<ArchiveEntry>().FirstOrDefault()
            : world.Assets.BuiltIn!.Find(Path.ChangeExtension(path, null), AssetKind.Template);
        if (entry is null)
            return $"There is no {(row.GetBundle() ? "" : "built-in ")}template {path}.";
        if (UIManager.Instance.mResource.GetResourceType(row.GetIndex()) is not { } type)
            return $"UIResource names no class for {row.GetIndex()}.";
        string? named = world.Templates.Find(entry.Name)?.Root["class"];
        return type.IsSubclassOf(typeof(UIBaseWindow)) && named != type.Name ? $"{path} is no window of the class {type.Name}." : null;
    }

    private static void Finish(IEnumerable frames)
    {
        foreach (object? _ in frames)
        {
        }
    }

    private void Report(string complaint, string sources)
    {
        if (Place().Match(complaint) is not { Success: true, Groups: var parts })
        {
            problems.Add(sources, 0, complaint);
            return;
        }

        string file = Path.Combine(sources, parts["file"].Value);
        int number = int.Parse(parts["number"].Value, CultureInfo.InvariantCulture);
        problems.Add(file, parts["kind"].Value == "row" ? number : LineOfKey(file, number), parts["what"].Value);
    }

    [GeneratedRegex(@"^(?<file>\S+\.csv), (?<kind>row|key) (?<number>\d+): (?<what>.*)")]
    private static partial Regex Place();
}
