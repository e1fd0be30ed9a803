/*
 * Fills an animal's anchors with effects and switches them on and off. Attach creates the food,
 * dust and spray once from the tables, and from then on ShowMove and FoodShow only toggle the
 * anchors above them. Hearts and sparkles go through ShowFor, which shows an anchor and schedules
 * a named call to hide it. The level-up effect is instead created for each showing and destroyed
 * afterwards.
 */
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.WorldMap.Animals;

public enum MoveState { Walk, Run, Swim }

/// <summary>The anchors on an animal, and the dust, hearts, sparkles and food that they show. A template may leave any of them out.</summary>
public sealed class ActorEffects : Component
{
    private const string EffectFolder = "effects/prefabs/", FoodFolder = "commons/";
    private const int LevelUpSound = 110;
    private const float LevelUpSeconds = 2;

    public Actor mActor = null!;
    public Node? mVFXWalkDummy, mVFXSwimDummy, mVFXDropDummy, mVFXLevelUpDummy, mVFXHappyDummy, mVFXProductDummy, mVFXCriticalDummy, mVFXFoodDummy;

    /// <summary>
    /// Both look up their anchor when they run, so they can be made before the anchors are set.
    /// </summary>
    private readonly Action hideHappy, hideProduct;

    public ActorEffects()
    {
        hideHappy = () => mVFXHappyDummy?.Active = false;
        hideProduct = () => mVFXProductDummy?.Active = false;
    }

    /// <summary>Puts the animal's food and the shown theme's dust and spray on their anchors, hidden.</summary>
    public void Attach(in ActorTable row)
    {
        // A missing row only skips its own effects; the anchors are still hidden below.
        if (GameTableManager.GetData<ActorModelsTable>(row.actorModels, out var model))
            Create(FoodFolder + model.foodsTemplate, mVFXFoodDummy);
        if (GameTableManager.GetData<WorldTable>(CachingManager.Instance.Worlds.LastShowWorldIndex, out var theme))
        {
            Create(EffectFolder + theme.fxLand, mVFXWalkDummy);
            Create(EffectFolder + theme.fxWater, mVFXSwimDummy);
        }

        FoodShow(show: false);
        ShowMove(MoveState.Walk);
        HideCritical();
    }

    /// <summary>
    /// Run shows only the dust and Swim only the spray; Walk matches neither and so hides both.
    /// </summary>
    public void ShowMove(MoveState move)
    {
        mVFXWalkDummy?.Active = move == MoveState.Run;
        mVFXSwimDummy?.Active = move == MoveState.Swim;
    }

    public void ShowHappFx(float closeTime) => ShowFor(mVFXHappyDummy, closeTime, hideHappy, "HideHappyFX");

    public void ShowProductFX(float closeTime) => ShowFor(mVFXProductDummy, closeTime, hideProduct, "HideProductFX");

    public void FoodShow(bool show) => mVFXFoodDummy?.Active = show;

    public void HideCritical() => mVFXCriticalDummy?.Active = false;

    /// <summary>Takes the camera to the animal and showers it with stars. The game doesn't use it yet.</summary>
    public void OnLevelUpFxShow()
    {
        SoundManager.Instance.PlaySound(LevelUpSound);
        WorldMapManager.Instance.CamaraFocusPosition(mActor.GetGraphicObject().Position, WorldUIUXType.NORMAL_MODE, () =>
        {
            // This runs as the camera's callback, when the anchor may be gone; Create then returns
            // null and nothing is shown.
            if (Create(EffectFolder + GameTableManager.Instance.ContentsConf?.animalLvFx, mVFXLevelUpDummy) is not { } effect)
                return;
            effect.WorldAngles = default;
            UIUtils.DelayUnScaledTime(LevelUpSeconds, effect.Destroy);
        });
    }

    private static Node? Create(string template, Node? anchor) => anchor.Gone() ? null : SceneObjectFactory.CreateObject(template, bundle: true, anchor);

    private void ShowFor(Node? anchor, float seconds, Action hide, string call)
    {
        if (anchor is null)
            return;

        // Drops the hide still pending from an earlier showing. Without this, a second showing of
        // 2 seconds that starts 1 second into the first would be cut off after 1 second.
        SceneWorld.Calls.Cancel(this, call);
        anchor.Active = true;
        SceneWorld.Calls.After(this, seconds, hide, call);
    }
}
