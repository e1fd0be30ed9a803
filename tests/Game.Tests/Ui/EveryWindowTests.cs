using Brambello.Game.Assets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Ui;

public sealed class EveryWindowTests : ContentWindowTest
{
    /// <summary>A row may stand in the tables before its window's class is written.</summary>
    [Fact]
    public void Every_window_of_the_tables_is_built_without_a_fault()
    {
        foreach (string archive in (string[])["tables", "images", "uitemplates"]) AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        foreach (object? _ in GameTableManager.Instance.LoadUITemplateTable()) { }
        foreach (var (name, _) in Windows.mResource.All)
        {
            if (SceneWorld.Builder.Classes.Find(name) is not { } type || Windows.mResource.GetTemplateData(type) is not { } row) continue;
            if (SceneWorld.Builder.Build(Path.GetFileNameWithoutExtension(row.GetPath())) is not { } window) Problems.Add($"{name} has no template.");
            else if (type.IsSubclassOf(typeof(UIBaseWindow)) && window.Get<UIBaseWindow>()?.GetType() != type)
                Problems.Add($"{name} has the template of another class.");
            else window.DestroyNow();
        }
        Assert.Empty(Problems);
    }
}
