namespace Brambello.Game.WorldMap.Animals;

/// <summary>What an animal is doing. The tables name these by their numbers.</summary>
public enum ActorState { NONE, IDLE, WANDERING, RUNAWAY, FOLLOW, HUNGRY, SLEEP, PAIN, PRODUCE, SPECIAL }
