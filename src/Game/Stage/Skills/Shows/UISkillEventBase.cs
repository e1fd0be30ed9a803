using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills.Shows;

/// <summary>
/// One show of a skill, timed by a directing row in game time: its effects appear one after another, the skill goes on, and the window closes.
/// </summary>
public abstract class UISkillEventBase : UIBaseWindow
{
    /// <summary>The effects of the show, in their order.</summary>
    protected readonly List<Node> mEffecttList = [];

    private SkillDirectingTable? mTable;
    private Action? mNextActionCallBack;
    private Node? mBackgoundEffect;

    public static void PlaySound(int index)
    {
        if (index > 0)
            SoundManager.Instance.PlaySound(index);
    }

    /// <param name="callback">Runs once, in the middle of the show.</param>
    public void SetNextShowCallBack(Action? callback) => mNextActionCallBack = callback;

    /// <summary>Without anything to show, the skill goes on within this call.</summary>
    public virtual void Play() => Start(Run(mEffecttList.Count > 0 ? mTable ?? default : default));

    protected override void OnDisable()
    {
        ClearEffectList();
        base.OnDisable();
    }

    /// <summary>Begins a new show with the row's background.</summary>
    protected void LoadRow(int directing)
    {
        ClearEffectList();
        mTable = GameTableManager.GetNullableData<SkillDirectingTable>(directing);
        if (mTable is { backgroundIndex: > 0 } row)
            mBackgoundEffect = CreateHidden(row.backgroundIndex);
    }

    /// <summary>Makes the row's effect, hidden until its turn comes; null when there is none.</summary>
    protected Node? CreateEffect() => mTable is { index: > 0 } row ? CreateHidden(row.index) : null;

    protected virtual void ClearEffectList()
    {
        foreach (var effect in mEffecttList)
            effect.ReturnOrDestroy();
        mEffecttList.Clear();
        mBackgoundEffect.ReturnOrDestroy();
        mBackgoundEffect = null;
    }

    private Node? CreateHidden(int directing)
    {
        var effect = EffectManager.CreateSkillEffectTemplate(directing, Node);
        effect.SetActiveSelf(false);
        return effect;
    }

    private IEnumerator<Wait> Run(SkillDirectingTable row)
    {
        mBackgoundEffect.SetActiveSelf(true);
        for (int i = 0; i < mEffecttList.Count; i++)
        {
            if (i > 0 && row.intervalTime > 0)
                yield return row.intervalTime;
            mEffecttList[i].SetActiveSelf(true);
        }

        if (row.nextActionTime > 0)
            yield return row.nextActionTime;
        NextCallBack();
        if (row.closeTime > 0)
            yield return row.closeTime;
        CloseCallBack();
    }

    private void NextCallBack() => Once.Take(ref mNextActionCallBack)?.Invoke();

    private void CloseCallBack()
    {
        ClearEffectList();
        Close();
    }
}
