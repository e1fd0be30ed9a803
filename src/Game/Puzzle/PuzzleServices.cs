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
/// What boards and pieces use of the rest of the game, apart from their stage. As it stands nothing is heard, seen or counted:
/// so a simulation plays. The game puts its own into the run with <c>Run.Set&lt;PuzzleServices&gt;</c>, a test one that keeps a record.
/// </summary>
public class PuzzleServices
{
    public static PuzzleServices Instance => Run.Of<PuzzleServices>();

    /// <summary>A piece or icon from its template, null when there is none.</summary>
    public virtual Node? CreatePiece(string resource, Node parent) => parent.SceneWorld.Builder.Build(resource, parent);

    /// <summary>What plays, to stop it; null when nothing does.</summary>
    public virtual object? PlaySound(int sound) => null;

    public virtual void StopSound(object? playing) { }

    /// <summary>An effect of the effect table, without its sound, below the stage's effects unless it gets a parent. Null when it can't be made.</summary>
    public virtual Node? GetFxInstanceObject(int effect, Node? parent = null, Vector3? localPosition = null) => null;

    /// <summary>The effect of an item.</summary>
    public virtual Node? CreateSkillEffect(int effect, Node? parent = null) => null;

    public virtual void AddEffectPool(int effect, Node parent) { }

    /// <summary>From now on effects without a parent go below this object.</summary>
    public virtual void SetEffectRoot(Node? root) { }

    /// <summary>Takes back every effect that is out.</summary>
    public virtual void ResetEffects() { }

    /// <summary>Lets points rise from a place.</summary>
    public virtual void ShowScore(int score, Vector3 position, string color) { }

    /// <summary>Shows that an obstacle took several hits at once.</summary>
    public virtual void ShowHits(int count, Vector3 position) { }

    /// <summary>The character of the stage looks as always, or as if it knew a move.</summary>
    public virtual void ShowIdle() { }

    public virtual void ShowSuggestion() { }

    /// <summary>The player tapped a piece, or dragged one.</summary>
    public virtual void Touched() { }

    public virtual void Dragged() { }

    /// <summary>A special went off, other than in a bonus that is being skipped.</summary>
    public virtual void SpecialExploded() { }

    public virtual void ShowUiCamera(bool shown) { }

    /// <summary>A block was destroyed, for the quests.</summary>
    public virtual void CountBlock(int block) { }

    /// <summary>So many plain matches exploded, for the report of the stage.</summary>
    public virtual void CountThreeMatches(int count) { }

    /// <summary>A block with the mark of a live event was destroyed.</summary>
    public virtual void CountMarked(CollectEvent kind) { }

    /// <summary>The automatic player set off a special.</summary>
    public virtual void CountPerformedBomb() { }

    /// <summary>A match of any shape is being resolved.</summary>
    public virtual void CountMatch(Match match) { }

    /// <summary>A boss has put blocks of its own on the board.</summary>
    public virtual void CountAttack(Tile boss) { }

    /// <summary>A spawner drew this colour.</summary>
    public virtual void CountRandomColor(BlockColor color) { }

    /// <summary>The event's row of the collect table while it is open, else 0.</summary>
    public virtual int OpenEventRow(CollectEvent kind) => 0;

    /// <summary>How often the player has lost this stage in a row.</summary>
    public virtual int ConsecutiveDefeats => 0;

    /// <summary>Set while the stage goes on that was interrupted.</summary>
    public virtual ResumedStage? Resumed => null;
}
