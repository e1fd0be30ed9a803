using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills.Shows;

/// <summary>A skill's first show: the item presents itself between two bars that close in on the screen.</summary>
public sealed class UISkillCastingWindow : UISkillEventBase
{
    public AtlasSprite? mSkillIcon;
    public Label? mKeyworadLabel;

    /// <summary>The effect with the two bars, and the scale that it is shown in.</summary>
    public int mEffectIndex = 119773;
    public float mBaseScale = 200;

    /// <summary>How far the bars are from the middle of a screen in the design's shape, in the effect's units.</summary>
    public float mBaseY = 4.66f;

    private Node? mFocusEffectObject;

    public void CreateCastingSkill(ItemTable item, int directing)
    {
        LoadRow(directing);
        mSkillIcon.SetSprite(item.icon);
        mKeyworadLabel.SetText(GameTableManager.GetText(item.desc));
        ShowFocus();
        mEffecttList.AddNotNull(CreateEffect());
    }

    protected override void ClearEffectList()
    {
        mFocusEffectObject.ReturnOrDestroy();
        mFocusEffectObject = null;
        base.ClearEffectList();
    }

    private void ShowFocus()
    {
        mFocusEffectObject = EffectManager.Instance.GetPoolOrInstanceObject(mEffectIndex, Node);
        mFocusEffectObject?.LocalScale = new(mBaseScale);
        // The effect is pooled, and the screen may have had another shape at its last showing.
        float stretch = Math.Max(UIUtils.GetScreenSizeStretchRatio().Y, 1);
        MoveBar("vertical_Set_Up", stretch * mBaseY);
        MoveBar("vertical_Set_Down", -stretch * mBaseY);
    }

    private void MoveBar(string name, float y)
    {
        if (mFocusEffectObject?.Find(name) is { } bar)
            bar.LocalPosition = bar.LocalPosition with { Y = y };
    }

    [GallerySample(Seconds = 0.4)]
    internal static void Sample()
    {
        var window = UIManager.Instance.OpenModalWindow<UISkillCastingWindow>();
        window?.CreateCastingSkill(GameTableManager.Instance.GetIngameSkillItemInfos()[0], directing: 1);
        window?.Play();
    }
}
