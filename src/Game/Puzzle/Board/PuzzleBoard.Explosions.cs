using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>What happens to matches, and how explosions spread.</summary>
public sealed partial class PuzzleBoard
{
    /// <param name="isHandleMatch">It is the player's own match, not a cascade.</param>
    /// <param name="matchCoordinate">The cells of the swap: a special comes there.</param>
    /// <param name="callback">Gets <paramref name="isPerformMove"/> and whether something matched.</param>
    public IEnumerator<Wait> HandleMatches(bool isHandleMatch, bool isPerformMove, List<int>? matchCoordinate, Action<bool, bool>? callback)
    {
        yield break;
    }

    /// <summary>Forms only the specials.</summary>
    /// <param name="callback">Called once, with the new specials or null.</param>
    public IEnumerator<Wait> HandleSpecialMatches(List<int>? matchCoordinate, Action<List<Tile>?>? callback)
    {
        yield break;
    }

    /// <summary>One explosion with all that it sets off; each piece that it reaches takes one hit.</summary>
    public void ExplodeTile(bool isHandleMatches, Tile? tile) { }

    /// <summary>The same over time, as specials need it.</summary>
    public IEnumerator<Wait> ExplodeTileRoutine(bool isHandleMatches, Tile? tile, int explodeCount, bool isBooster)
    {
        yield break;
    }

    /// <summary>Gathers over time what an explosion reaches; nothing takes a hit yet.</summary>
    public IEnumerator<Wait> ExplodeTileRecursiveRoutine(bool isHandleMatches, Tile? tile, List<Tile> explodedTiles)
    {
        yield break;
    }

    /// <summary>One hit for one piece.</summary>
    public void ExplodeTileNonRecursive(Tile? tile, bool isScore, bool isShowFx) { }

    /// <summary>Takes a piece away whatever shield or steps it has left, unless it can't be destroyed at all.</summary>
    public void DestroyTileNonRecursive(Tile? tile, bool isScore, bool isShowFx)
    {
        if (tile is { } piece && piece.HasFlag(TileFlags.Destructable)) piece.Destroy(true, isScore);
    }

    /// <summary>Takes a piece away without an explosion.</summary>
    public bool DestroyTile(Tile? tile, bool isScore) => false;

    /// <summary>Stops the pieces that slide into specials.</summary>
    public void MatchingSequenceKill() => tileMatchingSeqs.Clear();

    public bool HasGroupTiles() => false;

    public IEnumerator<Wait> HandleGroupTilesResolves()
    {
        yield break;
    }

    /// <summary>Plays an effect of the effect table; null when nothing is to be seen.</summary>
    /// <param name="autoKill">It goes back by itself after its time.</param>
    /// <param name="animEvent">An animation asks for it: only effects marked for that play then, and only the others else.</param>
    public Node? PlayTileEffect(int fxIndex, Vector3? position, bool autoKill, bool soundPlay, bool animEvent = false) => null;
}
