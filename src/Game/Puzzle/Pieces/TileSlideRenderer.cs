using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>A gauge on a piece: its foreground, a tiled sprite, grows along one axis. The game doesn't use it yet.</summary>
public sealed class TileSlideRenderer : Component
{
    public enum Mode { Width, Height }

    /// <summary>The length of the full foreground along the axis.</summary>
    public float mMaxValue = 1;

    public Mode mMode;
    public SpriteRenderer? foreground;

    private Vector2 mMaxSize = Vector2.One;
    private SpriteRenderer[] mSprites = [];
    private int[] mSortingOrders = [];

    public void SetValue(float ratio)
    {
        if (foreground.Gone())
            return;

        var size = mMaxSize;
        size[(int)mMode] *= Math.Clamp(ratio, 0, 1);
        foreground.Size = size;
    }

    /// <summary>Raises every sprite by so much above the order that it began with.</summary>
    public void SetSortingOrder(int minSortingOrder)
    {
        for (int i = 0; i < mSprites.Length; i++)
            mSprites[i].SortingOrder = mSortingOrders[i] + minSortingOrder;
    }

    public IReadOnlyList<SpriteRenderer> GetSprites() => mSprites;

    public SpriteRenderer? GetMaxSortingOderSpriteRenderer() => mSprites.MaxBy(static sprite => sprite.SortingOrder) ?? foreground;

    public int GetMaxSortingOder() => mSprites.Length == 0 ? 0 : mSprites.Max(static sprite => sprite.SortingOrder);

    protected override void OnCreate()
    {
        mSprites = [.. Node.GetAllBelow<SpriteRenderer>()];
        mSortingOrders = Array.ConvertAll(mSprites, static sprite => sprite.SortingOrder);
        if (foreground.Gone())
            return;
        mMaxSize = foreground.Size;
        mMaxSize[(int)mMode] = mMaxValue;
    }
}
