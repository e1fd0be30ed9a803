using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Boosters;

/// <summary>Puts the specials on the board that a step of the booster event gives.</summary>
public sealed class ReplaceBoosterEvent
{
    private const int mStartBoosterTableIndex = 1000;

    private ReplaceBooster? mReplaceBooster;

    /// <summary>Chooses the blocks that become specials and returns where they are; null when the step gives nothing.</summary>
    /// <param name="level">The step.</param>
    public List<Vector3>? StartBoosterEvent(PuzzleBoard? board, int level)
    {
        if (board?.CurrentLevel is not { availableColors: { Count: > 0 } colors })
            return null;
        if (!GameTableManager.Instance.FindData(mStartBoosterTableIndex + level, out EventBoosterTable row))
            return null;

        var blocks = board.CollectTopLayerTilesByColor([.. colors], colorCheck: true);
        blocks.ShuffleRandom();
        int[] cells = [.. blocks.Take(row.bombCount).Select(static tile => tile.GetCoord())];
        mReplaceBooster = new();
        mReplaceBooster.SetResolveData(board, new(replaceTypeArray: null, cells.Length, cells, blockIndex: null, row.bomb), effectIndex: 0);
        return mReplaceBooster.GetReplaceTilePostion();
    }

    public void Resolve(PuzzleBoard board, Action? callBack)
    {
        if (mReplaceBooster is { } booster)
            booster.Resolve(board, callBack);
        else
            callBack?.Invoke();
    }
}
