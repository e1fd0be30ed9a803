using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

/// <summary>What the board is busy with: the only thing that keeps touches and its overlapping routines apart.</summary>
public sealed partial class PuzzleBoard
{
    private readonly Dictionary<PBCondiType, int> currentPBConditionARC = [];
    private PBCondiType currentPBCondition;

    /// <summary>Rises when all conditions are cleared, so that no hold from before clears them again.</summary>
    private int conditionAge;

    public bool CurrentlyRearranging => HasPBCondition(PBCondiType.Rearranging);
    public bool CurrentlyMatchDetected => HasPBCondition(PBCondiType.MatchDetected);
    public bool CurrentlyAwarding => HasPBCondition(PBCondiType.Awarding);
    public bool CurrentlyAwardSkipCheck => HasPBCondition(PBCondiType.AwardSkiped);
    public bool CurrentlyAwardingSkiped => CurrentlyAwarding && CurrentlyAwardSkipCheck;
    public bool CurrentlyTlieMoving => HasPBCondition(PBCondiType.TileMoving);

    /// <summary>Whether pieces are sliding into a special.</summary>
    public bool CurrentlyMatching => tileMatchingSeqs.Count > 0;

    /// <summary>Whether the board takes touches.</summary>
    public bool CurrentlyHandleInput => CurrentPuzzleGrid is { } grid && CurrentPuzzleStage is not null
        && !HasPBCondition(PBCondiType.Busy) && !CurrentlyMatching && !grid.IsExistRearrangingTile();

    /// <summary>Whether the player can make a move now.</summary>
    public bool TakesMove => CurrentlyHandleInput && CurrentPuzzleStage is { TakesMoves: true };

    /// <summary>Whether any of these conditions is set.</summary>
    public bool HasPBCondition(PBCondiType any) => (currentPBCondition & any) != 0;

    public void AddPBCondition(PBCondiType flag) => currentPBCondition |= flag;

    public void RemovePBCondition(PBCondiType flag) => currentPBCondition &= ~flag;

    public void AddPBConditionARC(PBCondiType flag)
    {
        AddPBCondition(flag);
        currentPBConditionARC[flag] = currentPBConditionARC.GetValueOrDefault(flag) + 1;
    }

    /// <summary>Takes back one setting of a counted condition. Returns true when it is clear now.</summary>
    public bool RemovePBConditionARC(PBCondiType flag)
    {
        int left = currentPBConditionARC.GetValueOrDefault(flag) - 1;
        currentPBConditionARC[flag] = Math.Max(0, left);
        if (left <= 0)
            RemovePBCondition(flag);
        return !HasPBCondition(flag);
    }

    /// <summary>
    /// Sets a counted condition until it is disposed: <c>using var held = Hold(PBCondiType.Rearranging);</c> lets go however the routine ends.
    /// After another level was loaded nothing is left to let go.
    /// </summary>
    public ConditionHold Hold(PBCondiType flag) => new(this, flag);

    /// <summary>Keeps the board rearranging for so many seconds; then the piece acts, unless it has left the board since.</summary>
    public void HoldFor(Tile piece, double seconds, Action act)
    {
        var (held, use) = (Hold(PBCondiType.Rearranging), new TileUse(piece));
        SceneWorld.Calls.After(this, seconds, () =>
        {
            using (held)
                if (use.Tile is not null)
                    act();
        });
    }

    private void ForgetConditions()
    {
        currentPBCondition = PBCondiType.Idle;
        currentPBConditionARC.Clear();
        conditionAge++;
    }

    public sealed class ConditionHold : IDisposable
    {
        private readonly PBCondiType flag;
        private readonly int age;
        private PuzzleBoard? board;

        internal ConditionHold(PuzzleBoard board, PBCondiType flag)
        {
            this.board = board;
            this.flag = flag;
            age = board.conditionAge;
            board.AddPBConditionARC(flag);
        }

        /// <summary>Clears the condition, once.</summary>
        public void Dispose()
        {
            if (board?.conditionAge == age)
                board.RemovePBConditionARC(flag);
            board = null;
        }
    }
}
