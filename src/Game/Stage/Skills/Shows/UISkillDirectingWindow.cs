using System.Numerics;
using Brambello.Game.Core.Pools;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills.Shows;

/// <summary>A skill's second show: what the item does, on each picked cell or once in the middle.</summary>
public sealed class UISkillDirectingWindow : UISkillEventBase
{
    public void SetSkillTabel(int directing, List<Vector3> positions)
    {
        LoadRow(directing);
        if (positions.Count == 0)
            AddEffect();
        foreach (var position in positions)
            AddEffect()?.SetPosition(position);
    }

    public void EffectLabelChange(string text)
    {
        foreach (var effect in mEffecttList)
            effect.Get<DirectingEffect>()?.SetLabelChange(text);
    }

    /// <summary>Adds one more effect. A template without a <see cref="DirectingEffect"/> is left out.</summary>
    private DirectingEffect? AddEffect()
    {
        var made = CreateEffect();
        var effect = made?.Get<DirectingEffect>();
        if (effect is null)
            made.ReturnOrDestroy();
        else
            mEffecttList.Add(effect.Node);
        return effect;
    }

    [GallerySample(Seconds = 0.3)]
    internal static void Sample()
    {
        var window = UIManager.Instance.OpenModalWindow<UISkillDirectingWindow>();
        window?.SetSkillTabel(directing: 10, [window.Node.Position]);
        window?.Play();
    }
}
