using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Steps;

namespace Brambello.Game.WorldMap;

/// <summary>
/// Puts the shown theme, its animals and their drops into the lobby's scene, and is the one way to them and to their camera.
/// Outside of the lobby there is none of these, and its operations do nothing.
/// </summary>
public sealed partial class WorldMapManager : Singleton<WorldMapManager>
{
    private const string RewardTemplate = "effects/prefabs/maps/VFX_GetUI.prefab";

    private readonly List<WorldStepReward> mStepReward = [];
    private WorldUIUXType mUIUXType;
    private World? mCurrentWorld;
    private int builtTheme;

    private World? Current => mCurrentWorld.Alive();

    private static CachingManager Store => CachingManager.Instance;

    private static WorldNaviTable? NextStep => Store.Worlds.GetNextStep(Store.Worlds.LastShowWorldIndex);

    public IEnumerator<Wait> ShowWorld() => ChangeMap(Store.Worlds.LastShowWorldIndex);

    /// <summary>Builds a theme in the place of what stands there. Its animals appear together a frame later.</summary>
    public IEnumerator<Wait> ChangeMap(int theme)
    {
        ClearWorldObjct();
        if (theme != builtTheme)
            SceneWorld.Current.Assets.ReleaseModels();
        builtTheme = theme;
        WorldCameraInitialized(theme);
        CreateWorld(theme);
        CreateWorldInActor(theme);
        CreateWorldInProduceItem(theme);
        yield return Wait.Frame;
        ShowAllActor(show: true);
    }

    public void ClearWorldObjct()
    {
        ClearAnimals();
        foreach (var reward in mStepReward)
            reward.Clear();
        mStepReward.Clear();
        Current?.Clear();
        mCurrentWorld = null;
    }

    /// <summary>Creates a theme's model; false when there is none, or no place for it.</summary>
    public bool CreateWorld(int theme)
    {
        if (!GameTableManager.GetData<WorldTable>(theme, out var row) || WorldScene.Planet is not { } planet)
            return false;

        mCurrentWorld = WorldScene.Create<World>(ResourcesManager.Load<Template>(row.path, bundle: false), planet);
        mCurrentWorld?.SetInfo(row);
        return mCurrentWorld is not null;
    }

    /// <summary>The kind of step that comes next in the shown theme.</summary>
    public NaviType GetWorldStartNavi() => (NaviType?)NextStep?.type ?? NaviType.NONE;

    /// <summary>Whether the player has won the stage that the shown theme's next step waits for.</summary>
    public bool CanNaviProgress() => Store.Worlds.CanBuild(Store.Worlds.LastShowWorldIndex);

    /// <summary>Plays how a ground or a decoration opens. The callback runs even when there is nothing to play.</summary>
    public void BuildSuccess(int index, bool isStep, Action? callback)
    {
        if (Current is { } world)
            world.BuildSuccess(index, isStep, callback);
        else
            callback?.Invoke();
    }

    public void ShowPreviewStep(int deco, bool show) => Current?.ShowPreviewStep(deco, show);

    public void SetBuildGroundBallon() => Current?.SetBuildGroundBallon();

    public void HideWorldPreviewBuildFx() => Current?.HidePreviewBuildFx();

    public void HideWorldGroundBallon() => Current?.HideBuildGroundBallon();

    public Animator? GetWorldAnimator(string path) => Current?.GetWorldAnimator(path);

    public Node? GetCloudShowFx(Vector3 position) => Current?.GetCloudShowFx(position);

    public void RemoveCloudFx(Node? cloud) => Current?.RemoveCloudFx(cloud);

    /// <summary>Lets what a step has brought float up from a place in the world.</summary>
    public void CreateStepRewardItem(Vector3 position, int itemId, int count)
    {
        if (count == 0 || !GameTableManager.IsContainsData<ItemTable>(itemId))
            return;
        if (WorldScene.Create<WorldStepReward>(ResourcesManager.Load<Template>(RewardTemplate, bundle: true), WorldScene.Produces) is not { } reward)
            return;
        mStepReward.Add(reward);
        reward.SetInfo(position, itemId, count);
    }

    public void RemoveStepRewardItem(WorldStepReward reward)
    {
        mStepReward.Remove(reward);
        reward.Clear();
    }

    public WorldUIUXType GetWorldUIUXType() => mUIUXType;

    public void SetWorldUIUXType(WorldUIUXType mode)
    {
        if (mode == mUIUXType)
            return;

        mUIUXType = mode;
        ShowActorAllBalloon(mode != WorldUIUXType.SCREEN_SHOT_MODE);
        SetLobbyUIShowAni(mode == WorldUIUXType.NORMAL_MODE ? UILobbyState.SHOW : UILobbyState.HIDE);
    }

    public void SetLobbyUIShowAni(UILobbyState state) => UIEvent.Invoke<UILobbyShowEvent>(new IntEventData((int)state));
}
