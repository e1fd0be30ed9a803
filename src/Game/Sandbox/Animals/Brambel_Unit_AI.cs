using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>One special act of an animal.</summary>
/// <param name="_targetPosition">Where it takes place; zero is wherever the animal stands.</param>
public sealed record AnimailSpecilSet(Bramb_AI_State _sAiState, Vector3 _targetPosition, AnimatorAsset? _myPlayableAsset);

/// <summary>Raises an animal's counters, and hands a full one to the controller as a need. All counters stand still until that is cleared.</summary>
public sealed class Brambel_Unit_AI : Component
{
    /// <summary>The counters stand in the order of the needs, with the three specials last.</summary>
    private const int Counters = 7, FirstSpecial = (int)AnimalStatus._BrambState.Special;
    private const float ProduceSeconds = 5;

    public Brambel_Unit_Controll _suControll = null!;
    public AnimalStatus _animalState = null!;
    public Bramb_AI_State _defaultAI_State = Bramb_AI_State.wandering;
    public bool _canAiPlay = true;

    private int _stateMax, _spNum;
    private float _aiCycleTime = 60;
    private Vector3 _sBasePosition;

    public List<AnimailSpecilSet> _aSpecialSet { get; } = [];

    public void AISetupUtill()
    {
        for (int i = 0; i < Counters; i++)
            Counter(i) = RandomSource.Instance.Next(0, _stateMax);
    }

    public void AI_AnimalSetup()
    {
        StopAll();
        _animalState._brambState = AnimalStatus._BrambState.None;
        Start(AIStart());
    }

    /// <summary>An animal that swims goes back to where it appeared before it shows a need.</summary>
    public void AI_PlayA(AnimalStatus._BrambState need)
    {
        if (need == AnimalStatus._BrambState.None)
            return;

        _suControll.aiState = need switch
        {
            AnimalStatus._BrambState.Pain => Bramb_AI_State.pain,
            AnimalStatus._BrambState.Hungry => Bramb_AI_State.hungry,
            AnimalStatus._BrambState.Sleep => Bramb_AI_State.sleeping,
            AnimalStatus._BrambState.Produce => Bramb_AI_State.proFire,
            _ => Bramb_AI_State.special,
        };
        if (need == AnimalStatus._BrambState.Special)
            SetSpecialTimeline(_spNum);
        else
            _suControll.Target = _sBasePosition;
    }

    public void AI_PlayB() => _suControll.aiState = _defaultAI_State;

    public void SetSpecialTimeline(int index)
    {
        var act = _aSpecialSet.ElementAtOrDefault(index);
        _suControll._myPlayableAsset = act?._myPlayableAsset;
        if (act is not null)
            _suControll.Target = act._targetPosition == Vector3.Zero ? Node.Position : act._targetPosition;
    }

    public void AIStatusAdd()
    {
        var status = _animalState;
        status._aPain += status._aPainAdd;
        status._aHungry += status._aHungryAdd;
        status._aSleep += status._aSleepAdd;
        status._aProduce += status._aProduceAdd;
        status._aSpecial1 += status._aSpecial1Add;
        status._aSpecial2 += status._aSpecial2Add;
        status._aSpecial3 += status._aSpecial3Add;
    }

    /// <summary>Ends the need that is being served, if any. The next one comes a whole cycle later at the earliest.</summary>
    public void AI_ClearAndPlay()
    {
        var need = _animalState._brambState;
        if (need == AnimalStatus._BrambState.None)
            return;

        Counter(need == AnimalStatus._BrambState.Special ? FirstSpecial + _spNum : (int)need) = 0;
        _animalState._brambState = AnimalStatus._BrambState.None;
        StopAll();
        Start(AIPatternB());
    }

    protected override void OnEnable()
    {
        _stateMax = BrambelAssets.Instance.AnimalStateMax;
        _aiCycleTime = BrambelAssets.Instance.AnimalAICycleTime;
        _sBasePosition = Node.Position;
        AISetupUtill();
        AI_AnimalSetup();
    }

    private IEnumerator<Wait> AIStart()
    {
        yield return Wait.Physics;
        Start(AIPatternA());
    }

    /// <summary>Serves the first need that is due, or else rests.</summary>
    private IEnumerator<Wait> AIPatternA()
    {
        yield return Wait.Physics;
        var need = _animalState._brambState = ChooseNeed();
        yield return Wait.Physics;
        if (need == AnimalStatus._BrambState.None)
        {
            Start(AIPatternB());
            yield break;
        }

        AI_PlayA(need);
        if (need != AnimalStatus._BrambState.Produce)
            yield break;
        yield return ProduceSeconds;
        AI_ClearAndPlay();
    }

    /// <summary>Leaves the animal to its usual ways for one cycle.</summary>
    private IEnumerator<Wait> AIPatternB()
    {
        yield return Wait.Physics;
        AI_PlayB();
        yield return _aiCycleTime;
        Start(AIEnd());
    }

    private IEnumerator<Wait> AIEnd()
    {
        yield return Wait.Physics;
        AIStatusAdd();
        Start(AIStart());
    }

    private AnimalStatus._BrambState ChooseNeed()
    {
        for (int i = 0; i < Counters; i++)
        {
            if (Counter(i) < _stateMax)
                continue;
            if (i < FirstSpecial)
                return (AnimalStatus._BrambState)i;
            _spNum = i - FirstSpecial;
            return AnimalStatus._BrambState.Special;
        }

        return AnimalStatus._BrambState.None;
    }

    private ref int Counter(int index)
    {
        switch (index)
        {
            case 0: return ref _animalState._aPain;
            case 1: return ref _animalState._aHungry;
            case 2: return ref _animalState._aSleep;
            case 3: return ref _animalState._aProduce;
            case 4: return ref _animalState._aSpecial1;
            case 5: return ref _animalState._aSpecial2;
            default: return ref _animalState._aSpecial3;
        }
    }
}
