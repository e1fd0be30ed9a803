/*
 * Scrolls a material's texture by moving its offset on each frame. The first OnFrame with a live
 * renderer fetches the material and stores its starting offset, and OnEnable puts that offset back
 * once there is one.
 */
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Assets.Effects;

/// <summary>Scrolls the texture of a renderer. The game doesn't use it yet.</summary>
public sealed class MaterialMoveUV : Component
{
    private Material? mMaterial;
    private Vector2 mBaseOffset;
    private float mCurrentTime;

    public Renderer mRenderer = null!;

    /// <summary>The speed, in textures a second.</summary>
    public float mUVx, mUVy;

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnEnable()
    {
        if (mMaterial is not null)
            mMaterial.TextureOffset = mBaseOffset;
    }

    protected override void OnFrame()
    {
        if (mMaterial is null)
        {
            if (mRenderer.Gone())
                return;
            mMaterial = mRenderer.Material;
            mBaseOffset = mMaterial.TextureOffset;
        }

        mCurrentTime += SceneWorld.Clock.Delta;
        // Counted from the stored offset, not the last one: at speed 0.5, 3 seconds give 1.5.
        mMaterial.TextureOffset = mBaseOffset + mCurrentTime * new Vector2(mUVx, mUVy);
    }
}
