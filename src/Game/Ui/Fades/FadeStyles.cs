using System.Numerics;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Fades;

/// <summary>Covers the screen with a widget that fades in, and uncovers it as that fades out.</summary>
public sealed class AlphaFade : FadeBase
{
    public Widget? mSpriteFade;

    protected override bool CanPlay => mSpriteFade is not null;

    protected override float Value
    {
        get => mSpriteFade!.Alpha;
        set => mSpriteFade!.Alpha = value;
    }

    protected override void PlayFade(bool isFadeOut) => SetPlayFade(isFadeOut, 1, 0);
}

/// <summary>
/// A hole in a cover that shrinks until nothing is seen through it. What lies around the hole follows its rim.
/// To uncover the screen it leaves the work to the alpha style.
/// </summary>
public sealed class ScaleFade : FadeBase
{
    /// <summary>The share of the sprite's width that surely lies inside the hole.</summary>
    private const float FreePart = 0.65f;

    /// <summary>The sprite with the hole in it.</summary>
    public Widget? mScaleObject;

    /// <summary>The covers of the screen to the left, right, above and below of the hole.</summary>
    public Widget[] mAround = [];

    private static readonly Vector2[] Sides = [new(-1, 0), new(1, 0), new(0, 1), new(0, -1)];

    private float mScale = 1;

    protected override bool CanPlay => mScaleObject is not null;

    protected override float Value
    {
        get => mScale;
        set
        {
            mScale = value;
            mScaleObject!.Node.LocalScale = new(value);
            for (int i = 0; i < mAround.Length; i++)
                mAround[i].Node.LocalPosition = new((mScaleObject.Size * value + mAround[i].Size) / 2 * Sides[i % Sides.Length], 0);
        }
    }

    protected override void PlayFade(bool isFadeOut)
    {
        if (isFadeOut)
        {
            if (mScaleObject is not null)
                mScaleObject.Size = new(SceneWorld.Screen.Visible.Length() / FreePart);
            SetPlayFade(isFadeOut: true, max: 0, min: 1);
            return;
        }

        UIFade.FadeIn(FadeData.mDuration, FadeData.mStartDelay, FadeData.mDelayTillEnd);
        mIsPlaying = false;
    }
}
