using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui;

/// <summary>Marks what a window is opened with.</summary>
public interface IUIInfoData;

public readonly record struct UIIntInfoData(int Value) : IUIInfoData;

/// <summary>A part of the screen that is told what to show.</summary>
public abstract class UIBase : Component
{
    protected IUIInfoData? mData;

    public virtual void SetInfo(IUIInfoData? data) => mData = data;

    /// <summary>The game doesn't use it yet.</summary>
    public IUIInfoData? GetInfoData() => mData;
}

/// <summary>A part of the screen that is no window, and knows its layer all the same. The game doesn't use it yet.</summary>
public abstract class UIBaseHUD : UIBase
{
    public SortingLayerType mCurrentLayer;
}
