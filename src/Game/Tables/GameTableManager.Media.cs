using System.Collections;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    /// <summary>Window templates from this id on lie in the archives.</summary>
    public const int mStartBundleIndex = 30000;

    private readonly Dictionary<PreLoadType, List<iUITemplate>> mUIPreLoading = [];
    private readonly Dictionary<string, GoodsShowWidgetTable> mGoodsShowWidget = [];

    /// <summary>The effects that are made when a stage loads.</summary>
    public List<int> mPreStageLoading { get; } = [];

    public IEnumerable LoadUITemplateTable()
    {
        foreach (object? frame in AddTableSync<UITemplateTable>("uitemplate.csv"))
            yield return frame;
        PreLoadingDataWrpping();
        yield return null;
    }

    public void PreLoadingDataWrpping()
    {
        mUIPreLoading.Clear();
        foreach (iUITemplate row in Rows<UITemplateTable>().Concat(Rows<ResourceUITemplateTable>()))
            if (row.GetPreloadState() != PreLoadType.None)
                mUIPreLoading.Listed(row.GetPreloadState()).Add(row);
    }

    public void LoadEffectTable()
    {
        AddTable<CameraShakeTable>("shake.csv");
        AddTable<EffectTable>("effect.csv");
        EffectTableWrapping();
    }

    public void EffectTableWrapping()
    {
        mPreStageLoading.Clear();
        foreach (EffectTable row in Rows<EffectTable>())
            if (row.be > 0)
                mPreStageLoading.Add(row.index);
    }

    public void LoadWidgetSwitchTable()
    {
        AddTable<GoodsShowWidgetTable>("widget_switch.csv");
        WrapWidgetSwitchTable();
    }

    public void WrapWidgetSwitchTable()
    {
        mGoodsShowWidget.Clear();
        foreach (GoodsShowWidgetTable row in Rows<GoodsShowWidgetTable>())
        {
            if (string.IsNullOrEmpty(row.templateName))
                Log.Warning($"widget_switch.csv, key {row.index}: templateName is empty");
            else
                mGoodsShowWidget.TryAdd(row.templateName, row);
        }
    }

    public iUITemplate? GetTemplateData(int index) => index < mStartBundleIndex
        ? FindNullableData<ResourceUITemplateTable>(index)
        : FindNullableData<UITemplateTable>(index);

    public List<iUITemplate>? GetUIPreLoadingData(PreLoadType kind) => mUIPreLoading.GetValueOrDefault(kind);

    /// <summary>Which goods the top bar shows above the window of this name.</summary>
    public GoodsShowWidgetTable? GetWidgetSwitchTable(string name) => mGoodsShowWidget.TryGetValue(name, out var row) ? row : null;
}
