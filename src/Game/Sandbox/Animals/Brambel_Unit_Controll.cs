using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Triggers;
using Brambello.Engine.Walking;
using Brambello.Game.Sandbox.Balloons;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>In the state none no routine runs, and the animal stays as the last one left it.</summary>
public enum Bramb_AI_State { standby, wandering, tracking, follow, hungry, eat, pain, sleeping, proFire, special, none }

/// <summary>Carries out the state that an animal is given. Each state is a routine, and a new state takes effect at the next check.</summary>
public sealed partial class Brambel_Unit_Controll : Component, ITriggered
{
    private const float FirstCheckSeconds = 0.5f, WanderStartSeconds = 0.5f, EmotionSeconds = 3, FollowSeconds = 2, EatSeconds = 3;

    /// <summary>Below these speeds an animal takes its next wander step, and counts as standing.</summary>
    private const float SlowSpeed = 0.2f, StandingSpeed = 0.1f;

    private static readonly Brambel_Animal_Emotion[] Moods =
        [Brambel_Animal_Emotion.Happy, Brambel_Animal_Emotion.Dot, Brambel_Animal_Emotion.Angry, Brambel_Animal_Emotion.Song];

    public float _stateCheckTime = 0.3f;
    public Node? _graphicTransform;
    public Brambel_Unit_Models brambModel = null!;
    public WalkAgent navAgent = null!;

    /// <summary>The state that is wanted.</summary>
    public Bramb_AI_State aiState;

    /// <summary>In how many of ten cases an idling animal shows its second motion.</summary>
    public float _rndIdleVal = 3;
    public float _rndomIdleTime = 8;

    /// <summary>The least and the greatest number of seconds between two wander steps.</summary>
    public Vector2 _wanderRestTime = new(5, 8);

    /// <summary>The state whose routine runs.</summary>
    public Bramb_AI_State befState { get; private set; } = Bramb_AI_State.none;

    private static RandomSource Random => RandomSource.Instance;

    private Brambel_WorldManager? Manager => SceneWorld.FindTag(SandboxScenes.ManagerTag)?.Get<Brambel_WorldManager>();

    public void LinkComponent()
    {
        _graphicTransform ??= Node.Find("Graphic");
        _myDirector ??= Get<Director>();
        _myAnimator ??= Get<Animator>();
        brambModel.Graphic ??= _graphicTransform?.GetBelow<Animator>();
        SetTimelinePlaying(playing: false);
        _sVFX_walk = CreateEffect(Load_VFX_Walk);
        _sVFX_Swim = CreateEffect(Load_VFX_Swim);
    }

    public void UnitStateCheckAuto()
    {
        brambModel.Check_Speed(Speed);
        UnitAISetting();
    }

    public void UnitAISetting()
    {
        if (aiState == befState)
            return;

        StopAll();
        befState = aiState;

        // A move that the old state left unfinished must not count as the new state's arrival.
        _TrackingMove = false;
        ResetGraphic();
        var routine = aiState switch
        {
            Bramb_AI_State.standby => AI_Standby(),
            Bramb_AI_State.wandering => AI_Wandering(),
            Bramb_AI_State.tracking => AI_Tracking(),
            Bramb_AI_State.follow => AI_Follow(),
            Bramb_AI_State.hungry => AI_Hungry(),
            Bramb_AI_State.eat => AI_Eat(),
            Bramb_AI_State.pain => AI_Pain(),
            Bramb_AI_State.sleeping => AI_Sleeping(),
            Bramb_AI_State.proFire => AI_ProFire(),
            Bramb_AI_State.special => AI_Special(),
            _ => null,
        };
        if (routine is not null)
            Start(routine);
    }

    public void UnitIdle()
    {
        brambModel.unitState = UnitState.idle;
        brambModel.SetUnitMotionstring(Random.Between(0, 10) > _rndIdleVal ? "TryIdle" : "TryIdle2");
    }

    /// <summary>Shows one of the moods, or as often as each of them none.</summary>
    public void AnimalEmotion()
    {
        int mood = Random.Next(0, Moods.Length + 1);
        if (mood < Moods.Length)
            Manager?.SetUIBalloons(Node, Moods[mood]);
    }

    public void AnimalDungSpawn() => Manager?.SetUIDungs(Node);

    protected override void OnCreate() => LinkComponent();

    protected override void OnEnable()
    {
        _TrackingMove = false;
        befState = Bramb_AI_State.none;
        SceneWorld.Calls.Every(this, FirstCheckSeconds, _stateCheckTime, UnitStateCheckAuto);
        Target = Node.Position;
        _myDirector?.Stopped += OnTimelineStopped;
        SetTimelinePlaying(playing: false);

        // An animal that was hidden in the water hears of it anew if it is still there.
        SetInWater(inWater: false);
        _sVFX_walk?.Active = true;
    }

    protected override void OnDisable()
    {
        _myDirector?.Stopped -= OnTimelineStopped;
        SceneWorld.Calls.Cancel(this);
        StopAll();
    }

    protected override void OnFirstFrame()
    {
        SetBaseHabitPosition();
        MakeThreatObj();
    }

    private IEnumerator<Wait> AI_Standby()
    {
        while (aiState == Bramb_AI_State.standby)
        {
            UnitIdle();
            yield return _rndomIdleTime;
        }
    }

    private IEnumerator<Wait> AI_Wandering()
    {
        while (aiState == Bramb_AI_State.wandering)
        {
            if (Speed < SlowSpeed)
                UnitWanderingMove();
            yield return WanderStartSeconds;
            yield return DrawRestTime();
            if (aiState != Bramb_AI_State.wandering || Random.Between(0, 6) <= 5 || Speed >= StandingSpeed)
                continue;
            AnimalEmotion();
            yield return EmotionSeconds;
        }
    }

    private IEnumerator<Wait> AI_Tracking()
    {
        yield return Wait.Physics;
        while (aiState == Bramb_AI_State.tracking)
        {
            if (Track(movesHabitat: true))
                aiState = Bramb_AI_State.wandering;
            yield return _stateCheckTime;
        }
    }

    private IEnumerator<Wait> AI_Follow()
    {
        while (true)
        {
            yield return Wait.Physics;
            if (aiState != Bramb_AI_State.follow)
                yield break;

            if (_headTargetTransform.Alive() is { } leader && Vector3.Distance(leader.Position, Node.Position) > _headFarRange)
            {
                UnitFollowMove();
                yield return FollowSeconds;
                continue;
            }

            if (Speed < SlowSpeed)
                UnitWanderingMove();
            yield return DrawRestTime();
            if (_headTargetTransform.Gone() && _headName != "")
                _headTargetTransform = SceneWorld.Find(_headName);
        }
    }

    private IEnumerator<Wait> AI_Hungry() => ShowNeed(UnitState.hungry, Brambel_Animal_Emotion.Hungry);

    private IEnumerator<Wait> AI_Pain() => ShowNeed(UnitState.pain, Brambel_Animal_Emotion.Tablet);

    private IEnumerator<Wait> AI_Sleeping() => ShowNeed(UnitState.sleep, Brambel_Animal_Emotion.Sleep);

    private IEnumerator<Wait> AI_ProFire() => ShowNeed(UnitState.proFire, Brambel_Animal_Emotion.Dung);

    private IEnumerator<Wait> AI_Eat()
    {
        navAgent.Stopped = true;
        ShowMotion(UnitState.eat);
        yield return EatSeconds;
        if (aiState == Bramb_AI_State.eat)
            aiState = Bramb_AI_State.standby;
    }

    /// <summary>A swimmer goes back to its waypoint first. The animal then waits until it is given a new state.</summary>
    private IEnumerator<Wait> ShowNeed(UnitState motion, Brambel_Animal_Emotion emotion)
    {
        bool swims = _waterCheck;
        while (swims && !Track(movesHabitat: false))
        {
            yield return _stateCheckTime;
            if (aiState != befState)
                yield break;
        }

        aiState = Bramb_AI_State.none;
        navAgent.Stopped = true;
        brambModel.Check_Speed(0);
        Manager?.SetUIBalloons(Node, emotion);
        if (motion == UnitState.proFire)
            AnimalDungSpawn();
        ShowMotion(motion);
    }

    private float DrawRestTime() => Random.Between(_wanderRestTime.X, _wanderRestTime.Y);

    private void ShowMotion(UnitState motion)
    {
        brambModel.unitState = motion;
        brambModel.SetUnitMotion();
    }

    private void ResetGraphic()
    {
        _graphicTransform?.LocalPosition = Vector3.Zero;
        _graphicTransform?.LocalRotation = Quaternion.Identity;
    }
}
