using System.Numerics;
using Brambello.Engine.Tweens;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>The piece's position, and its movements.</summary>
public abstract partial class Tile
{
    /// <summary>The movement that the board gave it, until it ends.</summary>
    public Sequence? MoveSequence { get; set; }

    /// <summary>The direction of its last step, in which its landing is played.</summary>
    public BlockAnchor MoveDirection { get; set; } = BlockAnchor.Bottom;

    public virtual void SetPosition(Vector3 position) => Node.Position = position;

    public void SetRotation(Quaternion rotation) => Node.Rotation = rotation;

    /// <summary>Whether the piece is on its way to its cell.</summary>
    public bool IsRearranging() => MoveSequence is { Playing: true } && IsAvailable() && IsMoveable();

    public virtual void MoveSequenceCreate()
    {
        MoveSequence?.Kill();
        MoveSequence = new(Node);
    }

    public void MoveSequenceKill(bool complete)
    {
        if (MoveSequence is not { } sequence)
            return;

        if (sequence.Active)
        {
            if (HasFlag(TileFlags.DropSpawning) && Animator?.StateName == "DropSpawn")
                OnDropFalling();
            sequence.Kill(complete);
        }

        MoveSequence = null;
        MoveDirection = BlockAnchor.Bottom;
    }

    /// <summary>Called when it is about to fall into its cell from above.</summary>
    public void OnDropSpawning()
    {
        if (HasFlag(TileFlags.DropSpawning))
            return;

        MoveDirection = BlockAnchor.Bottom;
        AddFlag(TileFlags.DropSpawning);
        PlayAnimation(BlockAnimType.DropSpawn);
    }

    /// <summary>Called when that fall begins.</summary>
    public void OnDropFalling()
    {
        if (!HasFlag(TileFlags.DropSpawning))
            return;
        RemoveFlag(TileFlags.DropSpawning);
        PlayAnimation(BlockAnimType.DropFalling);
    }

    public void OnFallLanding() => PlayAnimation(BlockAnimType.Landing, MoveDirection);
}
