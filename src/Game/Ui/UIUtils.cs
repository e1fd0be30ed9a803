using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui;

/// <summary>Helpers that the windows of all parts of the game share. They keep no state.</summary>
public static partial class UIUtils
{
    private const string StandardItem = $"{ResourceUtils.UI_TEMPLATES_DIR}/support/standard_item.prefab";

    /// <summary>Switches every touch on every window off or on. The last call wins; who locks must unlock.</summary>
    public static void SetClickLock(bool isLock) => SceneWorld.Current.Touches.Locked = isLock;

    public static bool GetClickLock() => SceneWorld.Current.Touches.Locked;

    /// <summary>Calls after some real time, also when the window that asks for it is gone by then. Never in the same frame.</summary>
    public static void DelayUnScaledTime(float time, Action? callback) => EffectManager.Instance.Start(Delay(time, callback));

    private static IEnumerator<Wait> Delay(float time, Action? callback)
    {
        double end = SceneWorld.Current.Clock.RealNow + time;
        yield return Wait.Frame;
        yield return Wait.Real(end - SceneWorld.Current.Clock.RealNow);
        callback?.Invoke();
    }

    /// <summary>Makes an object of a template; null when there is none, or it lacks the component. The game doesn't use it yet.</summary>
    public static T? CreateAfterGetComponent<T>(Template? template) where T : Component => SceneObjectFactory.CreateObejct(template)?.Get<T>();

    /// <summary>Makes an icon that can show any item; null when its template is missing.</summary>
    public static UIStandardItem? CreateItem(Node? parent)
    {
        if (parent.Gone() || ResourcesManager.LoadCache<Template>(StandardItem, bundle: true) is not { } template)
            return null;
        return SceneObjectFactory.CreateObejct(template, parent)?.Get<UIStandardItem>();
    }

    /// <summary>The figure that warns of a block's boss, null when it has none.</summary>
    public static Node? GetAlramBossCharacter(int blockIndex) =>
        SceneObjectFactory.CreateObejct(ResourcesManager.Load<Template>($"{ResourceUtils.ALRAM_BOSS_DIR}/boss_{blockIndex}.prefab", bundle: true));

    /// <summary>The children are destroyed at the end of the frame.</summary>
    public static void DestroyChildrenForWidgets(Node t)
    {
        foreach (var child in t.Children)
            child.Destroy();
    }

    /// <summary>Stores and applies the quality of the graphics, if it is new.</summary>
    public static void SetQualityLevel(int qualityLevel)
    {
        if (HostSettings.Instance.Quality == qualityLevel)
            return;
        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_QUALITY, qualityLevel);
        HostSettings.Instance.Quality = qualityLevel;
    }

    /// <summary>Whether the machine can draw only the simplest graphics. None that runs this game is so old. The game doesn't use it yet.</summary>
    public static bool IsLowSpecification() => false;
}
