using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Triggers;
using Brambello.Engine.Walking;

namespace Brambello.Game.Sandbox.Animals;

// Where an animal goes, and how fast.
public sealed partial class Brambel_Unit_Controll
{
    private const string WaterTag = "sWater", ThreatTag = "sThreat";
    private const float SampleReach = 4, FleeDistance = 8;

    /// <summary>The templates of the dust and the spray behind a runner.</summary>
    public string? Load_VFX_Walk, Load_VFX_Swim;
    public float _walkSpeed = 2, _runSpeed = 4, _waterWalkSpeed = 1, _waterRunSpeed = 2;

    /// <summary>In how many of ten cases a move is a run.</summary>
    public float _runWalkVal = 5;

    /// <summary>Whether it flees from threats, and whether it is one itself.</summary>
    public bool _coward, _threatUnit;
    public float _threatScale = 1;
    public string _threatUnitTag = ThreatTag;

    /// <summary>The least and the greatest length of a wander step along each axis.</summary>
    public Vector2 _wanderDistance = new(3, 5);

    /// <summary>The box that it wanders in.</summary>
    public Vector3 _basePosition, _baseAreaSize = new(8, 0, 8);

    /// <summary>The leader that it follows, which is looked for by name while it is missing.</summary>
    public Node? _headTargetTransform;
    public string _headName = "";
    public float _headFarRange = 8;

    private readonly WalkPath path = new();
    private Node? _sVFX_walk, _sVFX_Swim;
    private Vector3 _moveNaviPosition;
    private bool _isRun, _TrackingMove;

    /// <summary>The waypoints, of which there is always at least one.</summary>
    public List<Vector3> _moveTargetPosition { get; } = [Vector3.Zero];

    /// <summary>The first waypoint.</summary>
    public Vector3 Target
    {
        get => _moveTargetPosition[0];
        set => _moveTargetPosition[0] = value;
    }

    public bool _waterCheck { get; private set; }

    public bool _inBaseCheck { get; private set; } = true;

    public float _mNavSpeed { get; private set; } = 2;

    private float Speed => navAgent.DesiredVelocity.Length();

    public void SetBaseHabitPosition() => _basePosition = Node.Position;

    [Operation]
    public void BaseHabitReSet(Vector3 pos) => _basePosition = pos;

    public void MakeThreatObj()
    {
        if (!_threatUnit)
            return;

        var parent = _graphicTransform ?? Node;
        var trigger = parent.AddChild("ThreatTrigger");
        trigger.Tag = ThreatTag;

        // The graphic is scaled to the animal's size, but the radius counts in units of the world.
        trigger.LocalScale = Vector3.One / parent.WorldScale;
        trigger.Add<TriggerVolume>().Radius = _threatScale;
    }

    public void OnTriggerEnter(Node other)
    {
        if (other.Tag == WaterTag)
            SetInWater(inWater: true);
        else if (_coward && _threatUnitTag != "" && other.Tag == _threatUnitTag)
            UnitAway(other.Position);
    }

    public void OnTriggerExit(Node other)
    {
        if (other.Tag == WaterTag)
            SetInWater(inWater: false);
    }

    /// <summary>Runs from a place without a change of state. An animal that shows a need stays where it is.</summary>
    public void UnitAway(Vector3 threatPos)
    {
        var away = Node.Position - threatPos;
        HeadFor(Target + (away == Vector3.Zero ? away : FleeDistance * Vector3.Normalize(away)));
        navAgent.Speed = _runSpeed;
    }

    public void UnitTackingMove()
    {
        navAgent.Stopped = false;
        MoveSpeedSetting();
        HeadFor(Target);
    }

    public void UnitWanderingMove()
    {
        float x = Random.Between(_wanderDistance.X, _wanderDistance.Y), z = Random.Between(_wanderDistance.X, _wanderDistance.Y);
        ResetMoveTargetPosition();
        Target += new Vector3(WithAnySign(x), 0, WithAnySign(z));
        if (!HabitatAreaCheck(Target))
            Target = HabitatAreaRandomPosition();
        UnitTackingMove();

        static float WithAnySign(float length) => Random.Between(-2, 2) > 0 ? length : -length;
    }

    public void UnitFollowMove()
    {
        _headTargetTransform = _headTargetTransform.Alive() ?? Node;
        _basePosition = _headTargetTransform.Position;
        ResetMoveTargetPosition();
        Target = _basePosition + new Vector3(AnyWithin(_headFarRange), 0, AnyWithin(_headFarRange));
        bool isFarBehind = Vector3.Distance(Target, Node.Position) > 2 * _headFarRange;
        UnitTackingMove();
        if (isFarBehind)
            navAgent.Speed = _runSpeed;
    }

    public void MoveSpeedSetting()
    {
        _isRun = aiState == Bramb_AI_State.special || Random.Between(0, 10) < _runWalkVal;
        ApplyGait();
    }

    /// <summary>Makes the walkable point near a place the first waypoint. Without one it is the point that was found last.</summary>
    public Vector3 TargetNavigationPosition(Vector3 pos)
    {
        _moveNaviPosition = SceneWorld.Walking.Sample(pos - Vector3.UnitY, SampleReach) ?? _moveNaviPosition;
        return Target = _moveNaviPosition;
    }

    public void ResetMoveTargetPosition()
    {
        _moveTargetPosition.Clear();
        _moveTargetPosition.Add(Node.Position);
    }

    public bool HabitatAreaCheck(Vector3 target) => _inBaseCheck = Vector3.LessThanOrEqualAll(Vector3.Abs(target - _basePosition), _baseAreaSize / 2);

    public Vector3 HabitatAreaRandomPosition() =>
        _basePosition + new Vector3(AnyWithin(_baseAreaSize.X), AnyWithin(_baseAreaSize.Y), AnyWithin(_baseAreaSize.Z));

    private static float AnyWithin(float width) => Random.Between(-width / 2, width / 2);

    /// <summary>One check on the way along the waypoints. Returns true when the animal has arrived at the last.</summary>
    private bool Track(bool movesHabitat)
    {
        if (!_TrackingMove)
        {
            _TrackingMove = true;
            UnitTackingMove();
            return false;
        }

        if (Speed >= StandingSpeed)
            return false;

        _TrackingMove = false;
        if (movesHabitat)
            SetBaseHabitPosition();
        if (_moveTargetPosition.Count == 1)
            return true;
        _moveTargetPosition.RemoveAt(0);
        return false;
    }

    private void HeadFor(Vector3 place)
    {
        if (navAgent.Enabled)
        {
            SceneWorld.Walking.FindPath(Node.Position, TargetNavigationPosition(place), path);
            navAgent.Follow(path);
        }

        if (!navAgent.Stopped)
            ShowMotion(UnitState.move);
    }

    private void SetInWater(bool inWater)
    {
        _waterCheck = brambModel._modelWater = inWater;
        brambModel.Check_InWater();
        ApplyGait();
    }

    private void ApplyGait()
    {
        var (walk, run) = _waterCheck ? (_waterWalkSpeed, _waterRunSpeed) : (_walkSpeed, _runSpeed);
        navAgent.Speed = _mNavSpeed = _isRun ? run : walk;
        _sVFX_walk?.Active = _isRun && !_waterCheck;
        _sVFX_Swim?.Active = _isRun && _waterCheck;
    }

    private Node? CreateEffect(string? template)
    {
        var effect = template is null ? null : SceneWorld.Builder.Build(template, _graphicTransform ?? Node);
        effect?.Active = false;
        return effect;
    }
}
