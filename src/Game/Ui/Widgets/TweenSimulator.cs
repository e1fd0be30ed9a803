using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Plays groups of tweens by their number. The game doesn't use it yet.</summary>
public sealed class TweenSimulator : Component
{
    public List<TweenSimulatorData> mTweenSquence = [];

    [Operation]
    public void TweenPlay(int index)
    {
        if (index >= 0 && index < mTweenSquence.Count)
            mTweenSquence[index].Play();
    }
}

/// <summary>Tweens that play together. The game doesn't use it yet.</summary>
public sealed class TweenSimulatorData : Component
{
    public bool mIsStop;

    /// <summary>Whether the tweens run from their ends to their starts.</summary>
    public bool mReversePlay;

    public List<TweenComponent> mTweener = [];

    public void Play()
    {
        mIsStop = false;
        foreach (var tween in mTweener)
            tween.Alive()?.Restart(fromEnd: mReversePlay);
    }

    public void Stop() => mIsStop = true;

    public void Continue() => mIsStop = false;
}
