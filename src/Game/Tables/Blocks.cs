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

/// <summary>As the colour that damages a block: Random is any colour, None is never.</summary>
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

/// <summary>One kind of block. The checks are on only at exactly 1.</summary>
public struct BlockData
{
    public BlockType type;
    public BlockSubType sub;
    public BlockColor color;
    public TileLayer layer;
    public BlockAnchor dirType;
    public ExplodeType explodeType;
    public byte moveCheck, matchCheck, destructCheck, proliferationCheck, genExplodeCheck, selectExplodeCheck,
        nearExplodeCheck, specialExplodeCheck, alignSortCheck, collectCheck;
    public int intervalTurn, cloneBlockID, cloneBlockCount;
    public int index, name;
    /// <summary>The family that the colours and damage steps of one block share.</summary>
    public int baseID;
    public int refID, explodeRange, score, transitionStep;
    /// <summary>The match rule whose matches create this block.</summary>
    public int matching;
    public int poolCount;
    public int[]? size;
    /// <summary>Block ids that such a match must hold; a first entry of 0 asks for none.</summary>
    public int[]? recipe;
    public byte penetrateCheck;
    public BlockColor nearExplodeMatch, overlapExplodeMatch;
    public int genFX, destroyFX, attackFX;
    public int[]? damageFX, explodeFX, transitionFX, transitionAnimStep;
    public string icon, resource, scoreColor;
}

/// <summary>What a match must measure; <c>coordinate</c> holds the least count along the row and along the column.</summary>
public struct BlockMatchData
{
    public int index, priority, sound;
    public BlockMatchType type;
    public int[]? coordinate;

    public BlockMatchData(int priority) => this.priority = priority;
}

/// <summary>How gladly the hint shows a swap of these two families, in this order.</summary>
public struct BlockMixhintData
{
    public int index, mixA, mixB, priority;
}

/// <summary>Rectangles (column offset, column reach, row offset, row reach) and single cells (column, row) around a blast.</summary>
public struct BlockExplodeRangeData
{
    public int index;
    public Vector4[]? coordinate1;
    public Vector2[]? coordinate2;
}
