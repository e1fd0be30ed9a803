using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Ui;

/// <summary>
/// Opens windows by their class, keeps them when they are hidden, and knows which of them lies above which.
/// </summary>
public sealed partial class UIManager : Singleton<UIManager>
{
    private readonly Dictionary<SortingLayerType, Node> mParentList = [];

    /// <summary>Every window that lives, shown or not, by its exact class and oldest first.</summary>
    private readonly Dictionary<Type, List<UIBaseWindow>> mWindowPoolList = [];

    /// <summary>The bands are listed from the top down.</summary>
    private readonly WindowBand[] mActiveUIList =
    [
        .. from layer in Enum.GetValues<SortingLayerType>()
           from order in Enum.GetValues<LayerInOrderType>()
           orderby layer descending, order descending
           select new WindowBand(layer, order),
    ];

    internal UIResource mResource { get; } = new();

    public Camera? UIMainCamera { get; private set; }

    /// <summary>Creates an object for each layer, and listens to the back key.</summary>
    public void Initialize()
    {
        var root = UIRootDontDestory.GetTransform();
        foreach (var layer in Enum.GetValues<SortingLayerType>())
        {
            if (layer == SortingLayerType.None)
                continue;

            string name = layer.ToString();
            var parent = SceneWorld.Current.Find(name) ?? SceneWorld.Current.AddRoot(name);
            parent.Layer = Layers.UI;
            if (root is not null)
                Place(parent, root);
            mParentList.TryAdd(layer, parent);
        }

        UIMainCamera = UIRootDontDestory.GetUIMainCamera();
        UIEvent.AddEvent<EventEscape>(OnKeyEscapeExcute);
        GameTableManager.Instance.RefreshFreeBadge = ShopChecks.RefreshFreeBadge;
    }

    /// <summary>Opens a window that is there once: the newest one is used again, also when it is shown.</summary>
    public T? OpenModalWindow<T>(IUIInfoData? param = null, SortingLayerType layerType = SortingLayerType.None,
        LayerInOrderType orderType = LayerInOrderType.None, Action? successCallback = null) where T : UIBaseWindow =>
        OpenModalWindow(typeof(T), param, layerType, orderType, successCallback) as T;

    public UIBaseWindow? OpenModalWindow(Type uitype, IUIInfoData? param = null, SortingLayerType layerType = SortingLayerType.None,
        LayerInOrderType orderType = LayerInOrderType.None, Action? successCallback = null) =>
        OpenWindow(uitype, param, layerType, orderType, successCallback, isModal: true);

    /// <summary>Opens a window of which several can be shown at once: only hidden ones are used again.</summary>
    public T? OpenModelessWindow<T>(IUIInfoData? param = null, SortingLayerType layerType = SortingLayerType.None,
        LayerInOrderType orderType = LayerInOrderType.None, Action? successCallback = null) where T : UIBaseWindow =>
        OpenWindow(typeof(T), param, layerType, orderType, successCallback, isModal: false) as T;

    /// <summary>Finds the oldest window of exactly this class that fits; <paramref name="active"/> leaves out the hidden ones.</summary>
    public T? FindUIWindow<T>(bool active, Predicate<T>? predicate = null) where T : UIBaseWindow
    {
        if (!mWindowPoolList.TryGetValue(typeof(T), out var pool))
            return null;

        pool.RemoveAll(static window => window.Destroyed);
        foreach (var window in pool)
            if ((!active || window.Node.Active) && window is T wanted && (predicate is null || predicate(wanted)))
                return wanted;
        return null;
    }

    /// <summary>Gives a window that is shown now its place above all others of its band.</summary>
    public void OnCreateUIStart(UIBaseWindow? uiwindow)
    {
        if (uiwindow.Gone())
            return;

        if (uiwindow.mCurrentLayer == SortingLayerType.None)
        {
            uiwindow.mCurrentLayer = uiwindow.GetAwakeLayer();
            uiwindow.mCurrentOrder = uiwindow.GetAwakeOrder();
            uiwindow.SetInfo(null);
        }

        Pool(uiwindow.GetType()).AddIfNotContains(uiwindow);
        var band = BandOf(uiwindow);
        band.Remove(uiwindow);
        band.Add(uiwindow);
        SendTopWidgetSendEvent();
    }

    /// <summary>Hides a window; it stays in the pool.</summary>
    public void InActiveWindow(UIBaseWindow? window)
    {
        if (window.Gone())
            return;
        BandOf(window).Remove(window);
        Hide(window);
    }

    /// <summary>Hides all windows but those on top, without calling their callbacks.</summary>
    public void InActiveWindowSubTopLayer()
    {
        foreach (var band in mActiveUIList)
        {
            if (!IsBelowTop(band.Layer))
                continue;

            UIBaseWindow[] windows = [.. band.Windows];
            band.Clear();
            foreach (var window in windows)
                if (!window.Destroyed)
                    Hide(window);
        }
    }

    /// <summary>Forgets all windows but those on top: their scene ends.</summary>
    public void RemoveUISubTopLayer()
    {
        var all = mWindowPoolList.Values.SelectMany(static pool => pool);
        foreach (var window in all.Where(static window => window.Destroyed || IsBelowTop(window.mCurrentLayer)).ToArray())
        {
            Pool(window.GetType()).Remove(window);
            if (window.Destroyed || !window.isSelfDestroy)
                continue;
            InActiveWindow(window);
            window.Node.Destroy();
        }
    }

    /// <summary>Destroys a window that is not to be used again.</summary>
    public void RemoveUI(UIBaseWindow? window)
    {
        if (window.Gone() || !mWindowPoolList.TryGetValue(window.GetType(), out var pool) || pool.Count == 0)
            return;
        pool.Remove(window);
        window.Node.Destroy();
    }

    /// <summary>Takes a window out of everything, and destroys it unless it sees to that itself.</summary>
    public void RemovePoolDestroy(UIBaseWindow? window)
    {
        if (window.Gone())
            return;

        if (window.Node.Active)
            InActiveWindow(window);
        Pool(window.GetType()).Remove(window);
        if (window.isSelfDestroy)
            window.Node.Destroy();
    }

    /// <summary>Makes a window in advance, so that its first opening is quick.</summary>
    public void PreLoading(iUITemplate table)
    {
        if (mResource.GetResourceType(table.GetIndex()) is not { } type || GetPoolWindow(type, hiddenOnly: false) is not null)
            return;
        if (CreateUIWindow(table) is not { } window)
            return;
        Pool(type).Add(window);
        SetWindowParent(window, SortingLayerType.None, LayerInOrderType.None);
    }

    /// <summary>Shows or hides all that the windows' own camera sees.</summary>
    public static void SetActiveUICamera(bool active)
    {
        if (!IsInstance())
            return;

        Instance.UIMainCamera ??= UIRootDontDestory.GetUIMainCamera();
        if (Instance.UIMainCamera.Alive() is { } camera)
            camera.Node.Active = active;
    }

    private UIBaseWindow? OpenWindow(Type type, IUIInfoData? param, SortingLayerType layer, LayerInOrderType order, Action? successCallback, bool isModal)
    {
        if (mResource.GetTemplateData(type) is not { } row || row.GetPath().IsNullOrEmpty())
        {
            Log.Warning($"{type.Name} can't open: it needs a number in UIResource and a row of that number in uitemplate.csv.");
            return null;
        }

        if ((GetPoolWindow(type, hiddenOnly: !isModal) ?? CreateUIWindow(row)) is not { } window)
            return null;

        if (window.Node.Active)
            InActiveWindow(window);
        window.Node.Active = true;
        SetWindowParent(window, layer, order);
        window.SetInfo(param);
        window.OnTopUI();
        successCallback?.Invoke();
        return window;
    }

    /// <summary>The newest one that may be used again.</summary>
    private UIBaseWindow? GetPoolWindow(Type type, bool hiddenOnly)
    {
        if (!mWindowPoolList.TryGetValue(type, out var pool))
            return null;
        pool.RemoveAll(static window => window.Destroyed);
        return pool.FindLast(window => !hiddenOnly || !window.Node.Active);
    }

    private static UIBaseWindow? CreateUIWindow(iUITemplate row)
    {
        if (ResourcesManager.LoadCache<Template>(row.GetPath(), row.GetBundle()) is not { } template)
            return null;
        if (SceneObjectFactory.CreateObejct(template, template.Name) is not { } node)
            return null;
        node.Active = false;
        return node.Get<UIBaseWindow>();
    }

    private void SetWindowParent(UIBaseWindow window, SortingLayerType layer, LayerInOrderType order)
    {
        window.mCurrentLayer = layer == SortingLayerType.None ? window.GetAwakeLayer() : layer;
        window.mCurrentOrder = order == LayerInOrderType.None ? window.GetAwakeOrder() : order;
        if (mParentList.TryGetValue(window.mCurrentLayer, out var parent))
            Place(window.Node, parent);
    }

    private static void Place(Node node, Node parent)
    {
        node.SetParent(parent, keepWorldPlace: false);
        node.ResetPlace();
    }

    private static void Hide(UIBaseWindow window)
    {
        window.mDepthSetting = false;
        window.Node.Active = false;
    }

    private static bool IsBelowTop(SortingLayerType layer) => layer is >= SortingLayerType.Default and < SortingLayerType.Top;

    private List<UIBaseWindow> Pool(Type type)
    {
        if (!mWindowPoolList.TryGetValue(type, out var pool))
            mWindowPoolList.Add(type, pool = []);
        return pool;
    }

    private WindowBand BandOf(UIBaseWindow window) =>
        mActiveUIList.First(band => band.Layer == window.mCurrentLayer && band.Order == window.mCurrentOrder);
}
