using System.Numerics;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills.Shows;

/// <summary>A skill's last show: a mark on every piece that is about to be hit.</summary>
public sealed class UISkillTargetingWindow : UISkillEventBase
{
    private int mSound;

    public void SetSkillTabel(int directing, int sound, List<Vector3> positions)
    {
        mSound = sound;
        LoadRow(directing);
        foreach (var position in positions)
        {
            if (CreateEffect() is not { } mark)
                return;
            mark.Position = position;
            mEffecttList.Add(mark);
        }
    }

    public override void Play()
    {
        if (mEffecttList.Count > 0)
            PlaySound(mSound);
        base.Play();
    }

    [GallerySample(Seconds = 0.3)]
    internal static void Sample()
    {
        var window = UIManager.Instance.OpenModalWindow<UISkillTargetingWindow>();
        window?.SetSkillTabel(directing: 21, sound: 0, [window.Node.Position]);
        window?.Play();
    }
}
