using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>The rope of a climber. It hangs from a row above the board's top.</summary>
public sealed class ClimbHookIcon : Component
{
    public const string Resource = "puzzle_dorta_hook_Icon";

    /// <summary>The rows that the rope is longer than the climber's way: it ends below the climber's middle.</summary>
    private const float Longer = 1.54f;

    private int[] mSortingOrders = [];
    private SpriteRenderer[] mSprites = [];
    private Tween? mTiledRopeRoutine;
    private float rowHeight;

    /// <summary>The end of the rope.</summary>
    public Node? mTailNode;

    public SpriteRenderer? mBodyRenderer;

    /// <summary>Prepares the rope, which is rolled up at first.</summary>
    /// <param name="rowHeight">The size of a cell.</param>
    public void Create(float rowHeight)
    {
        this.rowHeight = rowHeight;
        if (mSprites.Length == 0)
        {
            mSprites = [.. Node.GetAllBelow<SpriteRenderer>(hiddenToo: true)];
            mSortingOrders = Array.ConvertAll(mSprites, static sprite => sprite.SortingOrder);
            if (mBodyRenderer is { } body)
                (body.Tiled, body.Pivot) = (true, new(0.5f, 1));
        }

        Show(0);
    }

    public void SetSorting(int addOrder)
    {
        for (int i = 0; i < mSprites.Length; i++)
            mSprites[i].SortingOrder = mSortingOrders[i] + addOrder;
    }

    public void OnSpawn() => Node.GetBelow<Animator>()?.SetTrigger("Spawn");

    /// <summary>Lets the rope hang down at once to a climber with so many rows before it.</summary>
    public void OnMoveUpperClimingFromCache(int rows) => Show((rows + Longer) * rowHeight);

    /// <summary>Lets the rope reach this length over some time.</summary>
    public void OnMoveUpperCliming(int rows, double seconds)
    {
        mTiledRopeRoutine?.Kill();
        mTiledRopeRoutine = Tween.Value(Node, -mTailNode?.LocalPosition.Y ?? 0, (rows + Longer) * rowHeight, seconds, Show, Curve.Linear);
    }

    protected override void OnDisable() => mTiledRopeRoutine?.Kill();

    private void Show(float length)
    {
        if (mBodyRenderer is { } body)
            body.Size = new(body.Size.X, length);
        if (mTailNode is { } tail)
            tail.LocalPosition = new Vector3(0, -length, 0);
    }
}
