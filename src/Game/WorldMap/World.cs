using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Assets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Cameras;
using Brambello.Game.WorldMap.Steps;

namespace Brambello.Game.WorldMap;

/// <summary>The root of a theme's model. It shows the grounds and decorations that the player has opened, and plays the opening of the next.</summary>
public sealed class World : Component
{
    /// <summary>A decoration waits at this height until it is built.</summary>
    public const float mHideYDepth = -20;

    /// <summary>The sea is only painted and hides nothing, so a decoration's toys are not drawn below this height.</summary>
    private const float Waterline = -2.5f;

    private const string PreviewSuffix = "_VFX", GroundBalloon = "themes/ui/GroundBalloon.prefab", BuildBalloon = "themes/ui/PreviewBuildingBalloon.prefab";
    private const int GroundSound = 111, StepSound = 112;
    private const float RiseSmoothTime = 0.2f, RiseTolerance = 0.15f, RiseRest = 0.1f;

    /// <summary>The hidden puff of cloud that all others are copies of.</summary>
    public Node? mStepObject;

    public Color mSkyGridientColor = Color.White;

    /// <summary>The seconds until a ground that opens is there, and from then until the player may go on.</summary>
    public float mGroundActiveAniTime = 1.5f, mGroundActiveAfterAniOffTime = 1;

    private readonly List<Node> mCloudPool = [];
    private WorldTable mWorldTable;
    private Node? mPreviewBuildFx;
    private WorldPreviewBuildGroundBalloon? mGroundBalloon;
    private bool blocksInput;

    private static Worlds Worlds => CachingManager.Instance.Worlds;

    public void SetInfo(WorldTable table)
    {
        mWorldTable = table;
        PreResourec();
        GetWorldObjects();
    }

    public void PreResourec()
    {
        CreateGroundBalloon();
        CreteBuildingBallon();
    }

    public void GetWorldObjects()
    {
        SoundManager.Instance.PlaySound(mWorldTable.sound);
        SetWorldGround();
        SetWorldStep();
        SendGridientChangeEvent();
    }

    public void SetWorldGround()
    {
        int lastOpen = Worlds.GetCreateInfoIndex(mWorldTable.index, NaviType.LAND_BUY);
        foreach (var row in GameTableManager.Instance.GetGroundList(mWorldTable.index))
            ShowGround(row, open: row.index <= lastOpen);
    }

    public void SetWorldStep()
    {
        int lastOpen = Worlds.GetCreateInfoIndex(mWorldTable.index, NaviType.DECO_BUY);
        foreach (var row in GameTableManager.Instance.GetStepList(mWorldTable.index))
            ShowStep(row, open: row.index <= lastOpen);
    }

    public void ShowGround(WorldGroundTable row, bool open)
    {
        if (Node.Find(row.path) is not { } ground)
            return;

        ground.Find("Ground").SetActiveSelf(open);
        ground.Find("CloudAni").SetActiveSelf(!open);
        ground.Find("GroundAni").SetActiveSelf(false);
    }

    public void ShowStep(WorldDecoTable row, bool open)
    {
        if (Node.Find(row.pathGround + row.pathDeco) is not { } step)
            return;
        step.Active = open;
        SetHeight(step, open ? 0 : mHideYDepth);
    }

    /// <summary>Shows a see-through twin of a decoration where it is going to stand.</summary>
    public void ShowPreviewStep(int deco, bool show)
    {
        if (!GameTableManager.GetData<WorldDecoTable>(deco, out var row))
            return;

        Node.Find(row.pathGround + PreviewSuffix).SetActiveSelf(show);
        if (Node.Find(row.pathGround + PreviewSuffix + row.pathDeco) is { } twin)
            SetHeight(twin, show ? 0 : mHideYDepth);
    }

    public void SendGridientChangeEvent() => UIEvent.Invoke<EventSkyGridientRefrsh>(new UISkyGridientChengeData(mSkyGridientColor));

    public Animator? GetWorldAnimator(string path) => Node.Find(path)?.Get<Animator>();

    public void CreateGroundBalloon() => mGroundBalloon ??= CreateBalloon(GroundBalloon)?.Get<WorldPreviewBuildGroundBalloon>();

    public void CreteBuildingBallon() => mPreviewBuildFx ??= CreateBalloon(BuildBalloon);

    /// <summary>Points at the place where something is going to be built.</summary>
    public Node? CreteBuildingBallon(Vector3 position)
    {
        CreteBuildingBallon();
        mPreviewBuildFx?.Position = position;
        mPreviewBuildFx.SetActiveSelf(true);
        return mPreviewBuildFx;
    }

    /// <summary>The game doesn't use it yet.</summary>
    public Node? GetPreviewBuildFx() => mPreviewBuildFx;

    public void HidePreviewBuildFx() => mPreviewBuildFx.SetActiveSelf(false);

    /// <summary>Marks the ground that the next step opens, if it opens one.</summary>
    public void SetBuildGroundBallon()
    {
        if (Worlds.GetNextStep(mWorldTable.index) is not { } step)
            return;

        if (!GameTableManager.GetData<WorldGroundTable>(step.objectId, out var ground))
        {
            HideBuildGroundBallon();
            return;
        }

        CreateGroundBalloon();
        mGroundBalloon?.Node.Active = true;
        mGroundBalloon?.SetGroundInfo(ground);
    }

    public void HideBuildGroundBallon() => mGroundBalloon?.Node.Active = false;

    /// <summary>Plays how a ground or a decoration opens. The callback runs even when the model lacks it, as the caller may hold a lock.</summary>
    public void BuildSuccess(int index, bool isStep, Action? callback)
    {
        if (isStep && GameTableManager.GetData<WorldDecoTable>(index, out var deco) && Node.Find(deco.pathGround + deco.pathDeco) is { } step)
            Start(OpenStep(step, deco.camPosition, callback));
        else if (!isStep && GameTableManager.GetData<WorldGroundTable>(index, out var row) && Node.Find(row.path) is { } ground)
            Start(OpenGround(ground, callback));
        else
            callback?.Invoke();
    }

    /// <summary>A new puff of cloud, which its user removes again.</summary>
    public Node? GetCloudShowFx(Vector3 position)
    {
        if (mStepObject is null || SceneWorld.Builder.Clone(mStepObject) is not { } cloud)
            return null;

        cloud.Position = position;
        cloud.Active = true;
        mCloudPool.Add(cloud);
        return cloud;
    }

    /// <summary>A puff that belongs to a theme which has been left meanwhile is ignored.</summary>
    public void RemoveCloudFx(Node? cloud)
    {
        if (cloud is not null && mCloudPool.Remove(cloud))
            cloud.Destroy();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void CloudFxShow(bool show, Vector3 position)
    {
        if (show)
            mStepObject?.Position = position;
        mStepObject.SetActiveSelf(show);
    }

    public void Clear()
    {
        Node.Active = false;
        mGroundBalloon?.Node.Destroy();
        mPreviewBuildFx?.Destroy();
        mCloudPool.Clear();
        Node.Destroy();
    }

    /// <summary>An opening ends with the model, and must not leave its blocker behind.</summary>
    protected override void OnDisable() => BlockInput(false);

    private IEnumerator<Wait> OpenGround(Node ground, Action? callback)
    {
        SoundManager.Instance.PlaySound(GroundSound);
        BlockInput(true);
        ground.Active = true;
        ground.Find("CloudAni").SetActiveSelf(false);
        ground.Find("GroundAni").SetActiveSelf(true);
        WorldScene.Camera?.Get<WorldCamera>()?.Shake(WorldShakes.LandOpen());
        yield return mGroundActiveAniTime;
        ground.Find("Ground").SetActiveSelf(true);
        yield return mGroundActiveAfterAniOffTime;
        BlockInput(false);
        ground.Find("GroundAni").SetActiveSelf(false);
        callback?.Invoke();
    }

    private IEnumerator<Wait> OpenStep(Node step, Vector3 place, Action? callback)
    {
        SoundManager.Instance.PlaySound(StepSound);
        var cloud = GetCloudShowFx(place);
        step.Active = true;
        var target = step.LocalPosition with { Y = 0 };
        var velocity = Vector3.Zero;
        while (step.LocalPosition != target)
        {
            yield return Wait.Physics;
            var moved = Smoothing.Damp(step.LocalPosition, target, ref velocity, RiseSmoothTime, (float)Clock.PhysicsStep);
            SetHeight(step, Vector3.Distance(moved, target) < RiseTolerance ? 0 : moved.Y);
        }

        yield return RiseRest;
        RemoveCloudFx(cloud);
        callback?.Invoke();
    }

    private void BlockInput(bool block)
    {
        if (block == blocksInput)
            return;
        blocksInput = block;
        UIWindowDirectingBlock.Show(block);
    }

    private static void SetHeight(Node step, float height)
    {
        step.LocalPosition = step.LocalPosition with { Y = height };
        step.Find("Toys").SetActiveSelf(height > Waterline);
    }

    private static Node? CreateBalloon(string path)
    {
        var balloon = WorldScene.Create(ResourcesManager.Load<Template>(path, bundle: false), WorldScene.Effects);
        balloon.SetActiveSelf(false);
        return balloon;
    }
}
