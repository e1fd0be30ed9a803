namespace Brambello.Game.WorldMap.Animals;

/// <summary>The states of an animal. The tables name them by their numbers.</summary>
public enum ActorState { NONE, IDLE, WANDERING, RUNAWAY, FOLLOW, HUNGRY, SLEEP, PAIN, PRODUCE, SPECIAL }
