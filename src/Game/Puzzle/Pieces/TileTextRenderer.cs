using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>The number above a piece: the hits that it still takes, or what it still wants.</summary>
public sealed class TileTextRenderer : Component
{
    private const int AboveSprite = 19;

    private Vector3? mTextScale;
    private int mSpriteOrder, mMaxShield;
    private TextRenderer? mTextMesh;

    /// <param name="addOrder">Whether the sprite's order counts on top of what <see cref="SetSortingOrder"/> gets.</param>
    /// <param name="maxShield">Above 0 it shows "2/5".</param>
    public void InitShield(SpriteRenderer? sprite, int shield, bool addOrder, int maxShield)
    {
        (mSpriteOrder, mMaxShield) = (0, maxShield);
        mTextMesh = Get<TextRenderer>();
        if (mTextMesh is not null)
        {
            if (sprite is not null)
            {
                if (addOrder)
                    mSpriteOrder = sprite.SortingOrder;
                mTextMesh.SortingLayer = sprite.SortingLayer;
                mTextMesh.SortingOrder = sprite.SortingOrder + AboveSprite;
            }

            SetShieldText(shield);
        }

        Node.LocalScale = mTextScale ??= Node.LocalScale;
        Node.Active = shield > 0;
    }

    public void SetShieldText(int shield)
    {
        if (mTextMesh is not { } text)
            return;
        string number = shield.ToString(CultureInfo.InvariantCulture);
        text.Text = mMaxShield <= 0 ? number : $"{number}/{mMaxShield.ToString(CultureInfo.InvariantCulture)}";
    }

    public void SetSortingOrder(int sorting)
    {
        if (Node.Active && mTextMesh is { } text)
            text.SortingOrder = sorting + mSpriteOrder + AboveSprite;
    }

    public void SetSortingLayer(SortingLayer layer)
    {
        if (Node.Active && mTextMesh is { } text)
            text.SortingLayer = layer;
    }

    /// <summary>Shows a new number with a pulse, and nothing from 0 on.</summary>
    public void UpdateShield(int shieldCount)
    {
        if (mTextMesh is null || mTextScale is not { } scale)
            return;

        SetShieldText(shieldCount);
        Node.LocalScale = scale;
        Tween.Scale(Node, scale * 2, 0.16, Curve.QuadInOut).PingPong().OnEnd(() =>
        {
            Node.LocalScale = scale;
            Node.Active = shieldCount > 0;
        });
    }
}
