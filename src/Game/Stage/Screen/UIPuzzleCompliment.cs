using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Screen;

/// <summary>Praises a move that set off many others.</summary>
public sealed class UIPuzzleCompliment : Component
{
    /// <summary>Each grade has a sound, from <see cref="ComplimentType.Good"/> on.</summary>
    private static readonly int[] sounds = [10302, 10303, 10301, 10300];

    /// <summary>One object for each grade; it plays when it is shown.</summary>
    public List<Node> mComplimentGroup = [];

    public void PlayAnimation(ComplimentType playType)
    {
        StopAnimation();
        int grade = (int)playType - 1;
        if (!mComplimentGroup.IsInOfRange(grade))
            return;
        SoundManager.Instance.PlaySound(sounds[grade]);
        mComplimentGroup[grade].Active = true;
    }

    public void StopAnimation()
    {
        foreach (var compliment in mComplimentGroup)
            compliment.Active = false;
    }
}
