using Brambello.Game.Assets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Ui;

public sealed class EveryWindowTests : ContentWindowTest
{
    [Fact]
    public void Every_window_of_the_tables_is_built_without_a_fault()
    {
        foreach (string archive in (string[])["tables", "images", "uitemplates"])
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        foreach (object? _ in GameTableManager.Instance.LoadUITemplateTable())
        {
        }

        foreach (var (name, _) in Windows.mResource.All)
        {
            if (SceneWorld.Builder.Classes.Find(name) is not { } type || Windows.mResource.GetTemplateData(type) is not { } row)
                continue;

            if (SceneWorld.Builder.Build(Path.GetFileNameWithoutExtension(row.GetPath())) is not { } window)
                Problems.Add($"{name} has no template.");
            else if (type.IsSubclassOf(typeof(UIBaseWindow)) && window.Get<UIBaseWindow>()?.GetType() != type)
                Problems.Add($"{name} has the template of another class.");
            else
                window.DestroyNow();
        }

        Assert.Empty(Problems);
    }

    /// <summary>A class that others derive from needs no row of its own.</summary>
    [Fact]
    public void Every_window_class_has_its_row()
    {
        AssetBundleManager.Instance.LoadFileAssetBundle("tables");
        foreach (object? _ in GameTableManager.Instance.LoadUITemplateTable())
        {
        }

        var windows = typeof(UIBaseWindow).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(UIBaseWindow))).ToList();
        var withoutRow = windows.Where(type => !type.IsAbstract && !windows.Exists(other => other.BaseType == type))
            .Where(static type => Windows.mResource.GetTemplateData(type) is null);
        Assert.Empty(withoutRow.Select(static type => $"{type.Name} needs a number in UIResource and a row of that number in uitemplate.csv."));
    }
}
