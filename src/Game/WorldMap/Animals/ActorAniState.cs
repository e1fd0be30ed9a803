namespace Brambello.Game.WorldMap.Animals;

/// <summary>The animations of an animal: the values of its animator's "state".</summary>
public enum ActorAniState { NONE, IDLE, SPECIAL_IDLE, MOVE, HUNGRY, PAIN, FIRE, SlEEP, EAT }
