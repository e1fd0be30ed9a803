using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A sprite with numbered frames; animations change the number.</summary>
public sealed class UISpriteAni : AtlasSprite
{
    private int mPreSpriteIndex;

    /// <summary>The name of the frames without the three digits at its end.</summary>
    public string mSpriteBaseName = "";

    public int mSpriteIndex;

    /// <summary>Whether the widget takes the size of each frame.</summary>
    public bool mIsSnap;

    protected override double DueIn => double.PositiveInfinity;

    protected override void OnLateFrame()
    {
        if (mSpriteIndex == mPreSpriteIndex)
            return;
        mPreSpriteIndex = mSpriteIndex;
        this.SetSprite(FrameName(mSpriteBaseName, mSpriteIndex), mIsSnap);
    }

    internal static string FrameName(string name, int index) => name + index.ToString("000", CultureInfo.InvariantCulture);
}

/// <summary>Lets the events of an animation choose one of a sprite's numbered frames.</summary>
public class UISpriteAniEvent : Component
{
    public AtlasSprite? mAniSprite;
    public string mAniStrName = "";

    [Operation]
    public void SpriteChangeEvent(int index) => mAniSprite.SetSprite(UISpriteAni.FrameName(mAniStrName, index), snap: true);
}
