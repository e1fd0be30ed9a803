using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills;

/// <summary>What a kind of action asks of the piece that it is aimed at, and what it would hit from there.</summary>
public class SkillInputBase(SkillTable row)
{
    protected readonly SkillTable mSkillTable = row;

    public static SkillInputBase For(SkillTable row) => row.action switch
    {
        SkillActionType.Destroy => new SkillInputDestory(row),
        SkillActionType.Bomb => new SkillInputBomb(row),
        _ => new SkillInputBase(row),
    };

    public virtual bool AvailableInput(Tile tile) => true;

    /// <summary>Lists what is hit around the picked cells.</summary>
    public virtual List<Tile> GetExplosionList(PuzzleBoard board) => [];

    public virtual bool IsPartitionHighlight() => false;
}

public sealed class SkillInputDestory(SkillTable row) : SkillInputBase(row)
{
    /// <summary>Whether a hit does something to the piece now: else the item would be lost.</summary>
    public override bool AvailableInput(Tile tile) => tile.HasFlag(TileFlags.Destructable) && tile switch
    {
        GeneratorBlock generator => !generator.IsTerminated,
        TrainBlock car => car.FirstTrain().IsMoveableNextRail(),
        _ => !tile.IsGroupTile() || tile.HasFlag(TileFlags.GroupMember),
    };
}

/// <summary>A bomb that reaches beyond its cell may be put on anything.</summary>
public sealed class SkillInputBomb(SkillTable row) : SkillInputBase(row)
{
    /// <summary>A range that needs a destructible piece, however far it reaches.</summary>
    private const int PieceRange = 5000;

    private bool HitsOwnCellOnly => GameTableManager.Instance.IsSelfExplodeRange(mSkillTable.actionValue);

    public override bool AvailableInput(Tile tile) => tile.HasFlag(TileFlags.Destructable) || (mSkillTable.actionValue != PieceRange && !HitsOwnCellOnly);

    public override List<Tile> GetExplosionList(PuzzleBoard board) => BombBooster.GetExplosiveArea(board, SkillTargets.GetInputData(), mSkillTable.actionValue);

    public override bool IsPartitionHighlight() => !HitsOwnCellOnly;
}
