namespace Brambello.Game.WorldMap.Animals;

/// <summary>What an animal's body shows: the values of its animator's "state".</summary>
public enum ActorAniState { NONE, IDLE, SPECIAL_IDLE, MOVE, HUNGRY, PAIN, FIRE, SlEEP, EAT }
