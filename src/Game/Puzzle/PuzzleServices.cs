using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle;

/// <summary>The live events that mark blocks on the board.</summary>
public enum CollectEvent { Florist = 14, Waffle = 18 }

/// <summary>The board of a stage that was interrupted.</summary>
public sealed record ResumedStage(int PhaseNum, LevelCache? Level);

/// <summary>
/// What boards and pieces use of the rest of the game, apart from their stage. This class plays no sounds and effects and counts nothing, which suits
/// a simulation. The game sets its own one with <c>Run.Set&lt;PuzzleServices&gt;</c>, and tests set one that keeps a record.
/// </summary>
public class PuzzleServices
{
    public static PuzzleServices Instance => Run.Of<PuzzleServices>();

    /// <summary>Makes a piece or icon from its template; returns null when there is none.</summary>
    public virtual Node? CreatePiece(string resource, Node parent) => parent.SceneWorld.Builder.Build(resource, parent);

    /// <summary>Plays a sound. Returns what <see cref="StopSound"/> needs, or null when nothing plays.</summary>
    public virtual object? PlaySound(int sound) => null;

    public virtual void StopSound(object? playing) { }

    /// <summary>
    /// Plays an effect of the effect table, without its sound, below the stage's effects unless it gets a parent. Returns null when it can't be made.
    /// </summary>
    public virtual Node? GetFxInstanceObject(int effect, Node? parent = null, Vector3? localPosition = null) => null;

    /// <summary>Plays the effect of an item.</summary>
    public virtual Node? CreateSkillEffect(int effect, Node? parent = null) => null;

    public virtual void AddEffectPool(int effect, Node parent) { }

    /// <summary>Sets the parent of effects that aren't given one.</summary>
    public virtual void SetEffectRoot(Node? root) { }

    /// <summary>Ends all effects.</summary>
    public virtual void ResetEffects() { }

    /// <summary>Shows points that rise from a place.</summary>
    public virtual void ShowScore(int score, Vector3 position, string color) { }

    /// <summary>Shows that an obstacle took several hits at once.</summary>
    public virtual void ShowHits(int count, Vector3 position) { }

    /// <summary>Shows the stage's character at rest, or, with a suggestion, as if it knew a move.</summary>
    public virtual void ShowIdle() { }

    public virtual void ShowSuggestion() { }

    /// <summary>Called when the player has tapped a piece, or dragged one.</summary>
    public virtual void Touched() { }

    public virtual void Dragged() { }

    /// <summary>Called when a special has gone off, but not in a bonus that is being skipped.</summary>
    public virtual void SpecialExploded() { }

    public virtual void ShowUiCamera(bool shown) { }

    /// <summary>Counts a destroyed block for the quests.</summary>
    public virtual void CountBlock(int block) { }

    /// <summary>Counts plain matches for the report of the stage.</summary>
    public virtual void CountThreeMatches(int count) { }

    /// <summary>Counts a destroyed block with the mark of a live event.</summary>
    public virtual void CountMarked(CollectEvent kind) { }

    /// <summary>Counts a special that the automatic player has set off.</summary>
    public virtual void CountPerformedBomb() { }

    /// <summary>Counts a match of any shape.</summary>
    public virtual void CountMatch(Match match) { }

    /// <summary>Counts an attack: a boss has put blocks of its own on the board.</summary>
    public virtual void CountAttack(Tile boss) { }

    /// <summary>Counts a colour that a spawner has drawn.</summary>
    public virtual void CountRandomColor(BlockColor color) { }

    /// <summary>Returns the event's row of the collect table while it is open, else 0.</summary>
    public virtual int OpenEventRow(CollectEvent kind) => 0;

    /// <summary>How often the player has lost this stage in a row.</summary>
    public virtual int ConsecutiveDefeats => 0;

    /// <summary>The saved board while an interrupted stage is being continued, else null.</summary>
    public virtual ResumedStage? Resumed => null;
}
