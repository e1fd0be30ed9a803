using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Which pieces become others.</summary>
/// <param name="tileIndx">Cells whose pieces are taken first, by their index.</param>
/// <param name="blockIndex">Blocks of which more are taken until there are enough.</param>
/// <param name="actionId">The blocks to draw from; without them another one of the same type.</param>
public readonly record struct ReplaceData(BlockType[]? replaceTypeArray, int replaceCount, int[]? tileIndx, int[]? blockIndex, int[]? actionId);
