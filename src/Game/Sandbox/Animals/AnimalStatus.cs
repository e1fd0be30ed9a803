using Brambello.Engine.Scenes;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>The counters by which an animal's needs grow, and what each cycle adds to them.</summary>
public sealed class AnimalStatus : Component
{
    public int _sIndex;
    public int _aPainAdd = 3, _aHungryAdd = 4, _aProduceAdd = 6, _aSleepAdd = 7, _aSpecial1Add = 24, _aSpecial2Add = 18, _aSpecial3Add = 15;

    /// <summary>The need that is being served.</summary>
    public _BrambState _brambState = _BrambState.None;
    public int _aPain, _aHungry, _aSleep, _aProduce, _aSpecial1, _aSpecial2, _aSpecial3;

    public enum _BrambState { Pain, Hungry, Sleep, Produce, Special, None }
}
