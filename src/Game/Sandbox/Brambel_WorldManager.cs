using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Sandbox.Animals;
using Brambello.Game.Sandbox.Balloons;
using Brambello.Game.Sandbox.Planet;
using Brambello.Game.Sandbox.Scenery;

namespace Brambello.Game.Sandbox;

/// <summary>What the world manager last saw of a ground.</summary>
public record struct Brambel_Plants(int _sGroundLevel, bool _sGroundOpend);

/// <summary>Joins the parts of the planet's scene, keeps its open level, and plays the openings, one at a time.</summary>
public sealed class Brambel_WorldManager : Component
{
    private const string NoMapTemplate = "MapPlanet 오브젝트가 지정되지 않았습니다.";
    private const string NoCloudTemplate = "UIWorldCloudObject 오브젝트가 지정되지 않았습니다.";
    private const float AfterStepSeconds = 0.5f, CloudSeconds = 1, GroundSeconds = 5, AfterSequenceSeconds = 1;

    public Node? _rootUIWorld, _rootPlanet, _rootCamera, _rootAnimals;
    public Brambel_WorldCloud? _sWorldCloud;
    public Brambel_UI_WorldManager? _suiWorldManager;
    public Brambel_Map_Master? _sMapMaster;
    public Orb_CameraMover? _ac_Mover;
    public Brambel_Map_AnimalManager? _sAnimalManager;

    /// <summary>The templates of the covers and of the map, for a scene that has none.</summary>
    public string? _UIWorldCloudObject, _MapPlanet;

    /// <summary>The number of steps that are open. The tool panel may push it beyond what the map has.</summary>
    public int _sOpenLevel;

    private bool _needOpenGround;
    private int _targetLevel;
    private Brambel_Plants[] _brambel_Plants = [];

    /// <summary>Whether an opening runs: then no other can begin.</summary>
    public bool _sOpenAniPlay { get; private set; }

    public int _sMyStar
    {
        get => BrambelAssets.Instance.BrambStar;
        set => BrambelAssets.Instance.BrambStar = value;
    }

    public int _sMyDung
    {
        get => BrambelAssets.Instance.BrambDung;
        set => BrambelAssets.Instance.BrambDung = value;
    }

    public void FindTransformSetup()
    {
        _rootUIWorld ??= SceneWorld.Find("UICanvas_World");
        _sWorldCloud = _rootUIWorld?.GetBelow<Brambel_WorldCloud>()
            ?? Create<Brambel_WorldCloud>(_UIWorldCloudObject, _rootUIWorld, "UICloud_World(Load Data)", NoCloudTemplate);
        _suiWorldManager ??= _rootUIWorld?.GetBelow<Brambel_UI_WorldManager>();
        _rootPlanet ??= SceneWorld.Find("Root_Planet");
        _sMapMaster = _rootPlanet?.GetBelow<Brambel_Map_Master>()
            ?? Create<Brambel_Map_Master>(_MapPlanet, _rootPlanet, "Map_Brambel(Load Data)", NoMapTemplate);
        _rootCamera ??= SceneWorld.Find("Root_Camera");
        _ac_Mover ??= _rootCamera?.GetBelow<Orb_CameraMover>();
        _rootAnimals ??= SceneWorld.Find("Root_Animals");
        _sAnimalManager ??= _rootAnimals?.GetBelow<Brambel_Map_AnimalManager>();
    }

    /// <summary>Shows the open level at once, without animations.</summary>
    public void SetMapLevel()
    {
        _sAnimalManager?._mapOpenLevel = _sOpenLevel;
        if (MapOrLog(NoMapTemplate) is { } map)
            LayOut(map);
    }

    /// <summary>Starts from the level in <see cref="BrambelAssets"/>. It has to run before the first opening.</summary>
    [Operation]
    public void SetupStage()
    {
        _sOpenLevel = BrambelAssets.Instance.OpenStageLevel;
        if (MapOrLog(NoMapTemplate) is not { } map)
            return;

        _brambel_Plants = new Brambel_Plants[map._sMaps.Length];
        _sOpenLevel = Math.Clamp(_sOpenLevel, 0, map._maxMapLevel);
        _sAnimalManager?._mapOpenLevel = _sOpenLevel;
        LayOut(map);
    }

    /// <summary>Finds out whether a ground has to open before the next step, and which animals may come.</summary>
    public void ManagerStageCheck()
    {
        if (MapOrLog(NoMapTemplate) is not { } map)
            return;

        for (int i = 0; i < _brambel_Plants.Length; i++)
            _brambel_Plants[i] = new(map._sMaps[i]._sLevel, map._sMaps[i]._sGround_Opend);

        int left = _sOpenLevel;
        for (int i = 0; i < _brambel_Plants.Length; i++)
        {
            left -= _brambel_Plants[i]._sGroundLevel;
            if (left != 0)
                continue;

            _needOpenGround = i + 1 < _brambel_Plants.Length && !_brambel_Plants[i + 1]._sGroundOpend;
            if (_needOpenGround)
                _targetLevel = i + 1;
        }

        if (_sOpenLevel >= map._maxMapLevel)
            _needOpenGround = false;
        _sAnimalManager?._mapOpenLevel = _sOpenLevel;
        _sAnimalManager?.CanOpenSetup();
    }

    /// <summary>Opens the next step for a star, unless its ground is still closed.</summary>
    [Operation]
    public void UseMyStar() => Begin(SpendStar(opensGround: false));

    /// <summary>Gives a star and spends it on the next step, whose ground opens too if it has to.</summary>
    [Operation]
    public void UnUseStart()
    {
        if (_sOpenAniPlay)
            return;
        _sMyStar++;
        Begin(SpendStar(opensGround: true));
    }

    /// <summary>Opens the next ground for nothing, once those before it are full.</summary>
    [Operation]
    public void BuyGround() => Begin(OpenDueGround());

    [Operation]
    public void UseMyDung() => _sMyDung--;

    [Operation]
    public void BuyMyDung() => _sMyDung++;

    public void SetUIBalloons(Node animal, Brambel_Animal_Emotion emotion) => _suiWorldManager?.SetWorldBalloon(animal, emotion);

    public void SetUIDungs(Node animal) => _suiWorldManager?.SetWorldDung(animal);

    protected override void OnCreate() => FindTransformSetup();

    protected override void OnEnable()
    {
        _sOpenAniPlay = false;
        SetMapLevel();
    }

    private T? Create<T>(string? template, Node? parent, string name, string complaint) where T : Component
    {
        if (template is null)
        {
            Log.Warning(complaint);
            return null;
        }

        var node = SceneWorld.Builder.Build(template, parent, name);
        node?.Position = Vector3.Zero;
        node?.Rotation = Quaternion.Identity;
        return node?.GetBelow<T>();
    }

    private Brambel_Map_Master? MapOrLog(string complaint)
    {
        if (_sMapMaster is null)
            Log.Warning(complaint);
        return _sMapMaster;
    }

    private void LayOut(Brambel_Map_Master map)
    {
        map._mLevel = _sOpenLevel;
        map.MapLevelSetup();
        if (_sWorldCloud is { } clouds)
        {
            foreach (var (cover, ground) in clouds._sUIClouds.Zip(map._sMaps))
                cover._sOpend = ground._sGround_Opend;
            clouds.SetCloudOpen();
        }

        // A ground that was due at the old level would keep stars from opening anything at the new one.
        _needOpenGround = false;
        _sOpenAniPlay = false;
    }

    private void Begin(IEnumerator<Wait> opening)
    {
        if (!_sOpenAniPlay)
            Start(Sequence(opening));
    }

    private IEnumerator<Wait> Sequence(IEnumerator<Wait> opening)
    {
        _sOpenAniPlay = true;
        yield return Wait.For(opening);
        yield return AfterSequenceSeconds;
        _sOpenAniPlay = false;
    }

    private IEnumerator<Wait> SpendStar(bool opensGround)
    {
        yield return Wait.Physics;
        if (_sMyStar <= 0)
            yield break;

        ManagerStageCheck();
        if (MapOrLog("맵이 로드되지 않았습니다.") is not { } map || _sOpenLevel >= map._maxMapLevel)
            yield break;
        if (_needOpenGround && !opensGround)
            yield break;

        if (_needOpenGround)
            yield return Wait.For(OpenGround(map));

        map.MapLevelUp();
        _sOpenLevel = map._mLevel;
        _sMyStar--;
        yield return Wait.Physics;
        MoveCamera();
        ManagerStageCheck();
        yield return AfterStepSeconds;
    }

    private IEnumerator<Wait> OpenDueGround()
    {
        ManagerStageCheck();
        yield return Wait.Physics;
        if (_sMapMaster is not { } map || _sOpenLevel >= map._maxMapLevel)
            yield break;

        if (_needOpenGround)
            yield return Wait.For(OpenGround(map));
        ManagerStageCheck();
    }

    private IEnumerator<Wait> OpenGround(Brambel_Map_Master map)
    {
        _sWorldCloud?.UICloudFadeOut(_targetLevel);
        yield return Wait.Physics;
        MoveCamera();
        yield return CloudSeconds;
        map.MapGroundSetup();
        yield return Wait.Physics;
        MoveCamera();
        _needOpenGround = false;
        yield return GroundSeconds;
    }

    /// <summary>The mover levels its target only when it is switched on, so one that still glides is switched off first.</summary>
    private void MoveCamera()
    {
        if (_ac_Mover is not { } mover)
            return;

        mover.Enabled = false;
        mover.targetPosition = BrambelAssets.Instance.EventPosition;
        mover.Enabled = true;
    }
}
