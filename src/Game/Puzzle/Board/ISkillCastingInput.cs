using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The item that is being aimed.</summary>
public interface ISkillCastingInput
{
    /// <summary>The player chose this piece.</summary>
    void OnInput(Tile tile);

    /// <summary>The item can be aimed at it; null where nothing can be aimed at.</summary>
    bool InputAvaliave(Tile? tile);

    /// <summary>Walls can be hit too.</summary>
    bool IsPartitionHighlight();
}
