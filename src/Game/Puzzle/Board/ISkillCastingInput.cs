using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The item that is being aimed.</summary>
public interface ISkillCastingInput
{
    /// <summary>Aims at the piece that the player has chosen, which is null in a cell without one that any item could hit.</summary>
    void OnInput(Tile? tile);

    /// <summary>Whether the item can be aimed at this piece, which is null where there is none.</summary>
    bool InputAvaliave(Tile? tile);

    /// <summary>Whether the item also hits walls.</summary>
    bool IsPartitionHighlight();
}
