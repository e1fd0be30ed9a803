/*
 * Works from one cached step. RefreshInfo loads mType and mTable, the button handlers act on them,
 * and messages about the world or the navigator load them afresh. mNaviActionMove decides which
 * button shows and what the next automatic or tutorial press does: a ready press sets it, a
 * refresh or a camera message clears it. Camera moves and builds get PlayOn as their callback, and
 * while mAutoPlaying holds it presses the due button after a pause, so a run alternates between
 * ready and action.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.WorldMap.Steps;

/// <summary>
/// Leads through the shown theme's steps, two presses each: "ready" takes the camera there and shows a preview, "action" builds it.
/// A second button leads to the animal that needs care most.
/// </summary>
public sealed class UIWindowLobbyNavi : Component
{
    private const float mAutoPlayingWaitTime = 0.75f;

    public Node? mNaviReady;

    /// <summary>The action buttons for a ground, a decoration and an animal.</summary>
    public Node?[] mNaviActionGroupObject = [];

    /// <summary>These tell that a step can be taken.</summary>
    public Node?[] mBadgeGroup = [];

    public Widget? mActorSprite;
    public Node? mDebuffButton;
    public Label? mHealingItemCount;

    /// <summary>The icons for waking, feeding and curing.</summary>
    public Node?[] mDebuffGroupObject = [];

    /// <summary>Whether one press goes on to take every step that can be taken.</summary>
    public bool mAuto;

    private WorldNaviTable? mTable;
    /// <summary>
    /// Its number also picks the action button: ShowButtons uses it less one as the index in
    /// mNaviActionGroupObject, and only values above COMPLETE show the ready button.
    /// </summary>
    private NaviType mType;
    private DebuffNaviType mDebuffNaviType;
    /// <summary>
    /// The animal shown before it is bought. This component makes it and ClearPreview destroys it.
    /// </summary>
    private Node? mPreObject;
    /// <summary>
    /// Zero while no decoration is previewed, so ClearPreview hides only what MoveToStep has shown.
    /// </summary>
    private int mPreviewDecoIndex;

    /// <summary>The camera is at the step, and the action button stands in the place of the ready button.</summary>
    private bool mNaviActionMove;

    /// <summary>
    /// Whether an automatic run is under way. mAuto is only the setting that lets a press start
    /// one.
    /// </summary>
    private bool mAutoPlaying;

    /// <summary>The care button's two counts, which are written when the goods change and not at every need.</summary>
    private string foodHeld = "", pillsHeld = "";

    private static WorldMapManager Map => WorldMapManager.Instance;
    private static CachingManager Store => CachingManager.Instance;

    protected override void OnCreate()
    {
        this.ListenUntilDestroyed<EventWorldChangeRefrsh>(RefreshInfo);
        this.ListenUntilDestroyed<EventWorldNaviRefrsh>(RefreshInfo);
        this.ListenUntilDestroyed<EventGoodsChange>(OnGoodsChange);
        this.ListenUntilDestroyed<EventWorldCameraMove>(LeaveActionMode);
        this.ListenUntilDestroyed<WorldActorStateRefrsh>(ShowCareButton);
        RefreshInfo();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void InitializedInfo()
    {
        mAuto = false;
        mAutoPlaying = false;
        RefreshInfo();
    }

    public void RefreshInfo(IEvent? _ = null)
    {
        ClearPreview();
        mNaviActionMove = false;
        mType = Map.GetWorldStartNavi();
        mTable = Store.Worlds.GetNextStep(Store.Worlds.LastShowWorldIndex);
        foreach (var badge in mBadgeGroup)
            badge.SetActiveSelf(Map.CanNaviProgress());
        // The buttons depend on mType and mNaviActionMove, and the animal's icon on mTable, so
        // both are drawn after those are set.
        ShowButtons();
        OnGoodsChange();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void SetAutoPlaying(bool playing) => mAutoPlaying = playing;

    [Operation]
    public void OnReadyClcik()
    {
        EnterActionMode();
        if (mTable is not { } step)
            return;

        // The best stage has to be past the required one: with a best stage of 10, a step that
        // requires 9 goes ahead, while one that requires 10 opens the popup and ends the automatic
        // run.
        if (step.stageRequire >= Store.Stages.GetBestStageNormal())
        {
            if (UIManager.Instance.OpenModalWindow<UILackStagePopup>() is not { } popup)
                return;

            popup.SetLackInfo(step.index);
            mAutoPlaying = false;
            return;
        }

        // A press can start a run but not end one. PlayOn comes through here too, and a plain
        // assignment would stop a run that SetAutoPlaying began while mAuto is off.
        mAutoPlaying |= mAuto;
        MoveToStep(step);
    }

    [Operation]
    public void OnActionClcik()
    {
        mAutoPlaying |= mAuto;
        TakeStep();
    }

    [Operation]
    public void OnDebuffUnitClcik()
    {
        if (Map.GetDebuffTargetPos(mDebuffNaviType) is { } animal)
            Map.CamaraFocusPosition(animal.Position, WorldUIUXType.NORMAL_MODE, PlayOn);
    }

    /// <summary>The tutorial presses whichever button is due, and waits for no stage.</summary>
    public void TutorialButtonClick(IEvent? _ = null)
    {
        // Calls TakeStep and MoveToStep directly, so mAuto starts no run from here.
        if (mNaviActionMove)
        {
            TakeStep();
            return;
        }

        EnterActionMode();
        if (mTable is { } step)
            MoveToStep(step);
    }

    /// <summary>
    /// A step whose table row is missing matches no case: the buttons stay as they were and no
    /// further press is scheduled.
    /// </summary>
    private void MoveToStep(WorldNaviTable step)
    {
        switch (mType)
        {
            case NaviType.LAND_BUY when GameTableManager.GetData<WorldGroundTable>(step.objectId, out var ground):
                ShowButtons();
                Map.SetBuildGroundBallon();
                Map.MoveBuildBegin(ground.camPosition, PlayOn);
                break;
            case NaviType.DECO_BUY when GameTableManager.GetData<WorldDecoTable>(step.objectId, out var deco):
                ShowButtons();
                mPreviewDecoIndex = deco.index;
                Map.ShowPreviewStep(deco.index, show: true);
                Map.MoveBuildBegin(deco.camPosition, PlayOn);
                break;
            case NaviType.ACTOR_BUY:
                ShowButtons();
                mPreObject = CreateActorPreview(step.objectId);
                // Without a preview there is no place to look at, so the camera stays and PlayOn
                // isn't called.
                if (mPreObject is not null)
                    Map.CamaraFocusPosition(mPreObject.Position, WorldUIUXType.NORMAL_MODE, PlayOn);
                break;
        }
    }

    /// <summary>A handler refreshes this navigator before its message returns, so the step is held here.</summary>
    private void TakeStep()
    {
        if (mTable is not { } step)
            return;

        switch (mType)
        {
            case NaviType.LAND_BUY when GameTableManager.IsContainsData<WorldGroundTable>(step.objectId):
                // The build is shown only when the message was taken, and the run goes on from its
                // callback.
                if (Send(new GroundBuildingMsg(step.objectId, step.index)))
                    Map.BuildSuccess(step.objectId, isStep: false, PlayOn);
                break;
            case NaviType.DECO_BUY when GameTableManager.GetData<WorldDecoTable>(step.objectId, out var deco):
                BuildDecoration(deco, step.index);
                break;
            case NaviType.ACTOR_BUY when GameTableManager.GetData<ActorTable>(step.objectId, out var actor):
                // An animal has no build to wait for, so the run goes on at once.
                if (Send(new BuyActorMsg(actor, step.index)))
                    PlayOn();
                break;
        }
    }

    private void BuildDecoration(WorldDecoTable deco, int navi)
    {
        // The reward is drawn before sending, because the message carries it and the same item and
        // count are shown after the build.
        var reward = GameTableManager.Instance.GetRandomGacha(deco.gachaType) ?? default;
        if (!Send(new DecoBuildingMsg(reward.itemId, reward.count, deco.index, navi)))
            return;

        // Asked after the message was taken, so that the answer takes this step into account.
        bool finishesTheme = Map.GetWorldStartNavi() == NaviType.COMPLETE;
        if (finishesTheme)
        {
            // The run ends with the theme. Clicks are locked before the build starts, and
            // OpenSoon, called from the build's callback, leads to their release.
            mAutoPlaying = false;
            UIThemeComplete.LockClicks(true);
        }

        Map.BuildSuccess(deco.index, isStep: true, () =>
        {
            Map.CreateStepRewardItem(deco.camPosition, reward.itemId, reward.count);
            if (finishesTheme)
                UIThemeComplete.OpenSoon(this);
            PlayOn();
        });
    }

    private bool Send(IMessage step)
    {
        bool taken = step.Send();
        // A refused step ends the run, while a taken one leaves the flag as it was and so can't
        // start a run after a single press.
        mAutoPlaying &= taken;
        return taken;
    }

    private void PlayOn()
    {
        if (!mAutoPlaying)
            return;

        UIUtils.DelayUnScaledTime(mAutoPlayingWaitTime, () =>
        {
            // Checked again, because the run may have been stopped or this component destroyed
            // during the pause.
            if (!mAutoPlaying || Destroyed)
                return;

            // Read when the pause is over, so a refresh in the meantime leads to the ready press
            // of the next step.
            if (mNaviActionMove)
                OnActionClcik();
            else
                OnReadyClcik();
        });
    }

    /// <summary>
    /// Clearing here keeps a second ready press from leaving two preview animals in the world. The
    /// buttons change only when MoveToStep calls ShowButtons.
    /// </summary>
    private void EnterActionMode()
    {
        mNaviActionMove = true;
        ClearPreview();
    }

    private void LeaveActionMode(IEvent? _)
    {
        // Camera messages that come while no step is in action mode change nothing.
        if (!mNaviActionMove)
            return;

        mNaviActionMove = false;
        ClearPreview();
        ShowButtons();
    }

    private void ClearPreview()
    {
        mPreObject?.Destroy();
        mPreObject = null;
        Map.HideWorldPreviewBuildFx();
        Map.HideWorldGroundBallon();
        if (mPreviewDecoIndex > 0)
            Map.ShowPreviewStep(mPreviewDecoIndex, show: false);
        mPreviewDecoIndex = 0;
    }

    /// <summary>
    /// Returns null when the animal, its model or the template is missing. The caller owns the node
    /// and has to destroy it.
    /// </summary>
    private static Node? CreateActorPreview(int index)
    {
        if (!GameTableManager.GetData<ActorTable>(index, out var actor))
            return null;
        if (!GameTableManager.GetData<ActorModelsTable>(actor.actorModels, out var model))
            return null;

        var template = ResourcesManager.Load<Template>($"characters/{model.buyTemplate}", bundle: false);
        if (WorldScene.Create(template, WorldScene.Animals) is not { } preview)
            return null;

        preview.Name = "previewActor";
        // The position is local to the Animals node, under which the preview was created.
        preview.LocalPosition = actor.genPosition;
        preview.LocalAngles = new(0, 180, 0);
        return preview;
    }

    private void ShowButtons()
    {
        mNaviReady.SetActiveSelf(!mNaviActionMove && mType > NaviType.COMPLETE);
        // The action buttons must stand in the order of NaviType, from the value 1 on; -1 stands
        // for none of them.
        mNaviActionGroupObject.ShowGroupArrayObject(mNaviActionMove ? (int)mType - 1 : -1);
    }

    private void ShowActorIcon()
    {
        if (mType == NaviType.ACTOR_BUY && GameTableManager.GetData<ActorTable>(mTable?.objectId ?? 0, out var actor))
            mActorSprite.SetSprite(actor.icon);
    }

    private void OnGoodsChange(IEvent? _ = null)
    {
        // Both texts are written before ShowCareButton, which picks one of them.
        foodHeld = $"x{UIUtils.GetCountComma(Care.ItemsHeld(DebuffNaviType.FOOD))}";
        pillsHeld = $"x{UIUtils.GetCountComma(Care.ItemsHeld(DebuffNaviType.CURE))}";
        ShowActorIcon();
        ShowCareButton();
    }

    private void ShowCareButton(IEvent? _ = null)
    {
        mDebuffNaviType = Map.GetDebuffNaviType();
        mDebuffButton.SetActiveSelf(mDebuffNaviType != DebuffNaviType.NONE);
        // WAKE is 1 and takes icon 0, FOOD takes 1 and CURE takes 2; NONE gives -1.
        mDebuffGroupObject.ShowGroupArrayObject((int)mDebuffNaviType - 1);
        // Waking uses up no item, so its count is hidden.
        mHealingItemCount?.Node.Active = mDebuffNaviType != DebuffNaviType.WAKE;
        mHealingItemCount.SetText(mDebuffNaviType == DebuffNaviType.FOOD ? foodHeld : pillsHeld);
    }
}
