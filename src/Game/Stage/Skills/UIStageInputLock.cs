using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Skills;

/// <summary>
/// Lies over the stage while an item is aimed: it explains the item, marks what would be hit, and offers the ways out.
/// It shields the stage's buttons only; the board reads its touches itself.
/// </summary>
public sealed class UIStageInputLock : UIBasePopup
{
    private const int PickedEffect = 119776, HitAndPickedEffect = 119774, HitEffect = 119775;

    /// <summary>The hint keeps this far from the screen's edge, and stands this high above a piece of one cell, or for each cell of a larger one.</summary>
    private const float HintMargin = 20, HintRise = 100, HintRisePerCell = 80;

    private readonly List<Node> mPreviewEffect = [];

    public AtlasSprite? mIcon;
    public Label? mNameLabel, mDescriptionLabels;

    /// <summary>Says that a second tap fires.</summary>
    public Label? mClickExplain;

    private Routine? mClosePopupRoutine;
    private Action? mCancelCallback;
    private bool mUseSkill;

    /// <summary>The cells that the skill's row asks for; the player picks one at a time whatever it says.</summary>
    public int mInputCount { get; private set; }

    public void SetData(SkillWappingTable skill)
    {
        mUseSkill = false;
        mClickExplain?.Node.Active = false;
        if (!GameTableManager.GetData<ItemTable>(skill.table.index, out var item))
            return;

        mIcon.SetSprite(item.icon);
        mNameLabel.SetText(GameTableManager.GetText(item.name));
        mDescriptionLabels.SetText(GameTableManager.GetText(item.desc));
    }

    public void SetInputMaxCount(int count) => mInputCount = count;

    public void SetSkilCancelCallback(Action? callback) => mCancelCallback = callback;

    /// <summary>Marks the picked cells, and what the skill would hit from there.</summary>
    public void SelectPreview(List<Tile> hit)
    {
        ClearPreviews();
        var skills = SkillManager.Instance;
        foreach (var picked in skills.GetSkillInputData())
        {
            int size = SizeOf(picked.mTouchObject?.Get<Tile>());
            AddPreview(PickedEffect, picked.mTouchPos, size);
            ExplainMove(picked.mTouchPos, size);
        }

        foreach (var tile in hit.Where(static tile => !tile.IsPartition()))
            AddPreview(skills.IsHaveInputData(tile.GetCoord()) ? HitAndPickedEffect : HitEffect, tile.Node.Position, SizeOf(tile));
    }

    /// <summary>Closes the window when the skill has been aimed: nothing cancels it any more.</summary>
    public void OnUse()
    {
        mUseSkill = true;
        mCancelCallback = null;
        OnClose();
    }

    [Operation]
    public void OnCancel()
    {
        Once.Take(ref mCancelCallback)?.Invoke();
        OnClose();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnCancel();
        return true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (int effect in (int[])[PickedEffect, HitAndPickedEffect, HitEffect])
            EffectManager.Instance.AddPool(effect, Node);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventSkillCancel>(OnCancelEvent);
    }

    protected override void OnDisable()
    {
        mClosePopupRoutine = null;
        mPanel?.Alpha = 1;
        ClearPreviews();
        base.OnDisable();
    }

    protected override void OnPause(bool paused)
    {
        if (paused && Node.Active && !mUseSkill)
            UIEvent.SendSkillCancel();
    }

    [GallerySample]
    internal static void Sample()
    {
        var tables = GameTableManager.Instance;
        if (tables.GetSkillWappingTable(tables.GetIngameSkillItemInfos()[0].index) is { } skill)
            UIManager.Instance.OpenModalWindow<UIStageInputLock>()?.SetData(skill);
    }

    private static int SizeOf(Tile? tile) => tile?.TileData.IsMultipleSize() == true ? 2 : 1;

    private void OnCancelEvent(IEvent? _) => OnCancel();

    private void OnClose()
    {
        if (mClosePopupRoutine is not null || !Node.Shown)
            return;

        mClickExplain?.Node.Active = false;
        ClearPreviews();
        mClosePopupRoutine = Start(CloseNextFrame());
    }

    /// <summary>Closes the window a frame later, so that the touch that ended the aiming reaches no button below.</summary>
    private IEnumerator<Wait> CloseNextFrame()
    {
        // Until then its cover would darken the pieces, which no longer lie above it.
        mPanel?.Alpha = 0;
        yield return Wait.Frame;
        ClosePopup();
    }

    private void ExplainMove(Vector3 position, int size)
    {
        if (mClickExplain is null || mPanel is null)
            return;

        var hint = mClickExplain.Node;
        hint.Active = true;
        hint.Position = position;
        float furthest = Math.Max(0, mPanel.BaseClip.Z / 2 - HintMargin - mClickExplain.Width / 2);
        var place = hint.LocalPosition;
        hint.LocalPosition = place with { X = Math.Clamp(place.X, -furthest, furthest), Y = place.Y + (size < 2 ? HintRise : size * HintRisePerCell) };
    }

    private void AddPreview(int effectIndex, Vector3 position, int size)
    {
        if (EffectManager.Instance.GetPoolOrInstanceObject(effectIndex, Node) is not { } effect)
            return;

        effect.Position = position;
        effect.LocalScale = new(size);
        mPreviewEffect.Add(effect);
    }

    private void ClearPreviews()
    {
        foreach (var effect in mPreviewEffect)
            effect.ReturnOrDestroy();
        mPreviewEffect.Clear();
    }
}
