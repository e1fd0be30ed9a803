using System.Numerics;

namespace Brambello.Game.Tables;

public enum BlockType { Empty, Normal, Special, Rainbow, Obstacle, Partition, Hole }

public enum BlockSubType
{
    None, Blue, Green, Orange, Purple, Red, Yellow, Brown, White, Black, Random,
    Horizontal, Vertical, SmallBomb, MiddleBomb, LargeBomb, Missile,
    Generator, GoalCollect, PieceCollect, MoveCollect, RecoveryStep, Proliferation,
    ClimbHead, ClimbTail, Wrapped, Dispensor, VendingMachine,
    TrainRail, GeneralTrainHead, ExpressTrainHead, GeneralTrainTail, ExpressTrainTail,
    TrainTransfer, TrainStationS, TrainStationE, TrainRailItem,
    RowLine, ColLine, Spawn, ColorChange, LockTransform, ManualColorTransform, ColorExplode, Bucket,
}

/// <summary>As the colour of the match that damages a block, Random means any colour and None no match at all.</summary>
public enum BlockColor { Blue, Green, Orange, Purple, Red, Yellow, Brown, White, Black, Random, None }

public enum TileLayer { Lowest, Lower, Center, Upper, Row, Column, All }

[Flags]
public enum BlockAnchor
{
    Center = 0, Left = 1, Right = 2, Top = 4, Bottom = 8,
    TopLeft = Top | Left, TopRight = Top | Right, BottomLeft = Bottom | Left, BottomRight = Bottom | Right,
}

public enum ExplodeType { None, General, Penetrate }

public enum BlockMatchType { None, Swap, Horizontal, Vertical, TShape, LShape, Square }

public enum ComplimentType { None, Good, Great, Excellent, Awesome }

/// <summary>
/// A row of "block.csv": one kind of piece. A column whose name ends in "Check" is a switch, on only at exactly 1. An effect is a row of
/// "effect.csv", and 0 for none. Nothing reads <c>dirType</c>, <c>nearExplodeCheck</c> and <c>penetrateCheck</c>.
/// </summary>
public struct BlockData
{
    public BlockType type;

    /// <summary>Decides, with the type, which rules the piece follows.</summary>
    public BlockSubType sub;

    /// <summary>The colour as which it matches. An empty cell is 0, which is Blue: a piece without a colour needs 10.</summary>
    public BlockColor color;

    /// <summary>What else may lie in its cell: one piece for each layer.</summary>
    public TileLayer layer;
    public BlockAnchor dirType;

    /// <summary>Whether its blast also hits pieces whose <c>specialExplodeCheck</c> is off: Penetrate does.</summary>
    public ExplodeType explodeType;

    /// <summary>It falls, and can be swapped.</summary>
    public byte moveCheck;

    /// <summary>It takes part in matches. On a cover: the piece below does.</summary>
    public byte matchCheck;

    /// <summary>Hits can destroy it.</summary>
    public byte destructCheck;

    /// <summary>Spreading blocks may take its place.</summary>
    public byte proliferationCheck;

    /// <summary>It goes off as soon as it is made, like the merged block of two specials.</summary>
    public byte genExplodeCheck;

    /// <summary>It goes off at a tap.</summary>
    public byte selectExplodeCheck;
    public byte nearExplodeCheck;

    /// <summary>Blasts and items hit it.</summary>
    public byte specialExplodeCheck;

    /// <summary>It is drawn above the pieces of the rows above it, for sprites that reach out of their cell.</summary>
    public byte alignSortCheck;

    /// <summary>Destroyed, it flies to its goal.</summary>
    public byte collectCheck;

    /// <summary>Moves between two acts of a piece that acts by itself: attacks, spreads, climbs or heals.</summary>
    public int intervalTurn;

    /// <summary>The block that it throws, makes or leaves behind, and how many at once.</summary>
    public int cloneBlockID, cloneBlockCount;

    /// <summary>The id, which levels and saves hold, and the text with the piece's name.</summary>
    public int index, name;

    /// <summary>The family that the colours and damage steps of one block share.</summary>
    public int baseID;

    /// <summary>The block or family that belongs to it: a climber's rope, a train's last car, the heaps of a hedgehog.</summary>
    public int refID;

    /// <summary>The row of "block_explode_range.csv" with the cells of its blast.</summary>
    public int explodeRange;

    /// <summary>The points for destroying it.</summary>
    public int score;

    /// <summary>The hits that it takes.</summary>
    public int transitionStep;

    /// <summary>The row of "block_match.csv" whose matches create this block, or 0.</summary>
    public int matching;

    /// <summary>How many its pool makes before a stage begins.</summary>
    public int poolCount;

    /// <summary>Columns and rows that it covers.</summary>
    public int[]? size;

    /// <summary>Block ids that such a match must hold; a first entry of 0 asks for none.</summary>
    public int[]? recipe;
    public byte penetrateCheck;

    /// <summary>The colour of the matches that hit it: beside it, and in its own cell. An empty cell is 0, which is Blue, and 10 is none.</summary>
    public BlockColor nearExplodeMatch, overlapExplodeMatch;

    /// <summary>Effects for being made, being destroyed and attacking.</summary>
    public int genFX, destroyFX, attackFX;

    /// <summary>Effects of a hit, of an explosion by its <c>ExplodeStep</c>, and of the change to each damage step.</summary>
    public int[]? damageFX, explodeFX, transitionFX;

    /// <summary>The look of each damage step: the value of the animator's parameter "TransitionStep".</summary>
    public int[]? transitionAnimStep;

    /// <summary>The sprite of its goal, its template, and the colour in which its points rise.</summary>
    public string icon, resource, scoreColor;
}

/// <summary>The size of a match; <c>coordinate</c> holds the least count along the row and along the column.</summary>
public struct BlockMatchData
{
    public int index, priority, sound;
    public BlockMatchType type;
    public int[]? coordinate;

    public BlockMatchData(int priority) => this.priority = priority;
}

/// <summary>The priority with which the hint shows a swap of these two families, in this order.</summary>
public struct BlockMixhintData
{
    public int index, mixA, mixB, priority;
}

/// <summary>The cells of a blast: rectangles, each with offset and reach of its columns and then of its rows, and single cells as column and row.</summary>
public struct BlockExplodeRangeData
{
    public int index;
    public Vector4[]? coordinate1;
    public Vector2[]? coordinate2;
}
