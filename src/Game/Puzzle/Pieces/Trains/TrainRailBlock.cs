using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces.Obstacles;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>A cell of a rail. It shows itself bent as the rail goes on at both sides.</summary>
public sealed class TrainRailBlock : ObstacleBlock
{
    protected override void EnterService()
    {
        base.EnterService();
        if (Board.CurrentLevel is { } level)
            ShowPicture(Ends(level, level.GetCoord(mX, mY)));
    }

    /// <summary>Returns the sides where it joins others, as in "_left_top".</summary>
    private static string Ends(Level level, int cell)
    {
        var (left, right, top, bottom) = (false, false, false, false);
        foreach (var rail in level.trainRailGroups.Values)
        {
            int here = rail.IndexOf(cell);
            if (here < 0)
                continue;

            foreach (int next in (int[])[here - 1, here + 1])
            {
                if (next < 0 || next >= rail.Count)
                    continue;

                int way = rail[next] - cell;
                left |= way == -1;
                right |= way == 1;
                top |= way == -level.width;
                bottom |= way == level.width;
            }
        }

        return (left ? "_left" : "") + (right ? "_right" : "") + (top ? "_top" : "") + (bottom ? "_bottom" : "");
    }
}
