using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

/// <summary>What becomes of matches: plain ones explode where they stand, the others slide together into their special.</summary>
public sealed partial class PuzzleBoard
{
    /// <param name="isHandleMatch">Whether it is the player's own match, and not a cascade.</param>
    /// <param name="matchCoordinate">The cells of the swap: a special comes there.</param>
    /// <param name="callback">
    /// Gets <paramref name="isPerformMove"/> and whether something matched; then gravity follows by itself. What neither hits nor moves
    /// anything is no match: else the board would find it for ever.
    /// </param>
    public IEnumerator<Wait> HandleMatches(bool isHandleMatch, bool isPerformMove, List<int>? matchCoordinate, Action<bool, bool>? callback)
    {
        if (isHandleMatch)
            consecutiveCascades = 0;
        var matches = DetectMatchesFromLevel();
        if (matches.Count == 0)
        {
            callback?.Invoke(isPerformMove, false);
            yield break;
        }

        AddPBCondition(PBCondiType.MatchDetected);
        int hitsBefore = hits;
        var (plain, special) = (new List<Match>(), new List<Match>());
        matches.SortMatches(plain, special);
        foreach (var match in plain)
            PuzzleServices.Instance.CountMatch(match);
        if (plain.Count > 0)
        {
            PuzzleServices.Instance.CountThreeMatches(plain.Count);
            PuzzleServices.Instance.PlaySound(BoardSounds.Match(consecutiveCascades));
        }

        foreach (var match in plain)
            foreach (var tile in match.tileObjects)
                ExplodeTile(isHandleMatches: true, tile);

        List<MatchSeq> slides = [];
        if (special.Count > 0)
        {
            ShowSpecialMatches(special, matchCoordinate);
            yield return GameplayConstants.TimeBetweenSpecialMatchDelay;
            slides = SlideTogether(special);
        }

        RemovePBCondition(PBCondiType.MatchDetected);
        bool matched = slides.Count > 0 || hits != hitsBefore;
        if (slides.Count > 0)
            Start(MatchResolvesRoutine(isPerformMove, slides));
        else if (matched)
            Start(ApplyGravityAsync(isPerformMove, (float)GameplayConstants.TimeBetweenExplodedRearranging));
        callback?.Invoke(isPerformMove, matched);
    }

    /// <summary>Forms only the specials; plain matches stay, and no gravity follows.</summary>
    /// <param name="callback">Called once, with the new specials or null.</param>
    public IEnumerator<Wait> HandleSpecialMatches(List<int>? matchCoordinate, Action<List<Tile>?>? callback)
    {
        consecutiveCascades = 0;
        var special = new List<Match>();
        DetectMatchesFromLevel().SortMatches(threeMatches: null, special);
        List<Tile>? made = null;
        if (special.Count > 0)
        {
            AddPBCondition(PBCondiType.MatchDetected);
            ShowSpecialMatches(special, matchCoordinate);
            yield return GameplayConstants.TimeBetweenSpecialMatchDelay;
            var slides = SlideTogether(special);
            RemovePBCondition(PBCondiType.MatchDetected);
            if (slides.Count > 0)
            {
                yield return GameplayConstants.TimeBetweenSpecialMatchMovement;
                made = MakeSpecials(slides);
            }
        }

        callback?.Invoke(made);
    }

    /// <summary>Stops the pieces that slide into specials.</summary>
    public void MatchingSequenceKill()
    {
        foreach (int slide in tileMatchingSeqs.Keys)
            SceneWorld.Tweens.Kill(slide);
        tileMatchingSeqs.Clear();
    }

    private void ShowSpecialMatches(List<Match> matches, List<int>? matchCoordinate)
    {
        foreach (var match in matches)
        {
            match.SetMatchPosition(CurrentLevel!, matchCoordinate);
            match.ShowMatchFX();
            PuzzleServices.Instance.CountMatch(match);
        }
    }

    private List<MatchSeq> SlideTogether(List<Match> matches)
    {
        var slides = new List<MatchSeq>();
        foreach (var match in matches)
        {
            // A climber's rope covers pieces that can be moved all the same, and goes with the first hit.
            var last = match.LastTile() ?? match.tileObjects.FindLast(static tile => tile.IsMoveable());
            foreach (var tile in match.tileObjects)
            {
                if (!ExplodeTileMatch(tile))
                    continue;

                var position = GetTilePos(match.centerX, match.centerY)!.Value;
                var slide = new MatchSeq
                {
                    id = Tween.Move(tile.Node, position, GameplayConstants.TimeBetweenSpecialMatchMovement, Curve.SineOut).Id,
                    matchObject = new(tile),
                    matchX = match.centerX,
                    matchY = match.centerY,
                    matchBlock = match.matchBlock,
                    isLastTile = tile == last,
                };
                slides.Add(slide);
                tileMatchingSeqs.Add(slide.id, slide);
            }
        }

        return slides;
    }

    /// <summary>Lets a piece of a special match hit what is around it. Returns false when the piece itself stays: it is covered or can't break.</summary>
    private bool ExplodeTileMatch(Tile tile)
    {
        if (tile.IsBlockDestroyed() || !tile.HasFlag(TileFlags.Destructable))
            return false;

        foreach (var other in tile.Explode(isHandleMatches: true))
            if (other != tile)
                ExplodeTile(isHandleMatches: false, other);
        if (tile.IsExistUpperTile(true))
        {
            tile.RemoveFlag(TileFlags.Matching);
            return false;
        }

        consecutiveCascades++;
        Score(tile);
        return true;
    }

    private IEnumerator<Wait> MatchResolvesRoutine(bool isPerformMove, List<MatchSeq> matchSeqs)
    {
        yield return GameplayConstants.TimeBetweenSpecialMatchMovement;
        var exploding = MakeSpecials(matchSeqs).FindAll(static tile => tile.IsGenExplode());
        if (exploding.Count > 0)
            yield return Wait.For(ExplodeGeneratedTilesAsync(exploding, delay: 0, explodeCount: 1));
        yield return Wait.For(ApplyGravityAsync(isPerformMove, (float)GameplayConstants.TimeBetweenSpecialMatchRearranging));
    }

    /// <summary>Puts the specials in place of the pieces that have slid together.</summary>
    private List<Tile> MakeSpecials(List<MatchSeq> slides)
    {
        var made = new List<Tile>();
        foreach (var slide in slides)
            if (OnCompleteSpecialMatchSequnce(slide) is { } special)
                made.Add(special);
        return made;
    }

    /// <summary>Destroys a piece that has arrived. The last one of a match leaves its special.</summary>
    private Tile? OnCompleteSpecialMatchSequnce(MatchSeq slide)
    {
        tileMatchingSeqs.Remove(slide.id);
        slide.matchObject.Tile?.Destroy(isExplosion: true, isScore: false);
        return slide.isLastTile
            ? CreateTileFromIndex(slide.matchX, slide.matchY, slide.matchBlock, group: 0, usePool: true, playSpawn: true)
            : null;
    }
}
