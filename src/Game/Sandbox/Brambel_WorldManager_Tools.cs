/*
 * Changes the world manager's stars, dung and open level at the press of a button. The operations
 * that touch a count work on the manager first, directly or through its methods, and then write
 * the count to its label, which shows only what was last written to it. Loading a scene stands
 * apart and is guarded by a flag of its own.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Sandbox;

/// <summary>The developer's buttons below the planet, and the counts of stars and dung above it.</summary>
public sealed class Brambel_WorldManager_Tools : Component
{
    private const int StarsAdded = 10, EnoughStars = 100, LevelsAdded = 10;

    public Brambel_WorldManager sm = null!;
    public Label? _uiStar, _uiDung;
    private bool loadSc;

    public void UIStarSetup() => _uiStar.SetNumber(sm._sMyStar);

    public void UIDungSetup() => _uiDung.SetNumber(sm._sMyDung);

    [Operation]
    public void Tool_StarAdd()
    {
        // The limit is checked before the addition, so the count can pass it: 99 becomes 109,
        // while 100 stays.
        if (sm._sMyStar < EnoughStars)
            sm._sMyStar += StarsAdded;
        UIStarSetup();
    }

    /// <summary>The star is spent a moment later, which the label shows at its next refresh.</summary>
    [Operation]
    public void Tool_StarUse()
    {
        sm.UseMyStar();
        UIStarSetup();
    }

    [Operation]
    public void Tool_BuyPlant()
    {
        sm.BuyGround();
        UIStarSetup();
    }

    [Operation]
    public void Tool_DungUse()
    {
        sm.UseMyDung();
        UIDungSetup();
    }

    [Operation]
    public void Tool_BuyDung()
    {
        sm.BuyMyDung();
        UIDungSetup();
    }

    [Operation]
    public void Tool_MapLevelUp()
    {
        sm._sOpenLevel += LevelsAdded;
        sm.SetMapLevel();
        UIStarSetup();
    }

    [Operation]
    public void Tool_ResetMapLevel()
    {
        sm._sMyStar = 0;
        // Both numbers are zeroed first, so that SetMapLevel already runs with the new level.
        sm._sOpenLevel = 0;
        sm.SetMapLevel();
        UIStarSetup();
        sm._sAnimalManager?.AllDeActive();
    }

    [Operation]
    public void Tool_AllAnimalOpen() => sm._sAnimalManager?.CanOpenBuySetup();

    [Operation]
    public void Tool_LoadLevelScene(int buildIndex)
    {
        // Only a load that has begun sets the flag and blocks further presses. A number without a
        // scene gives null, so the next press can try again.
        if (!loadSc)
            loadSc = SandboxScenes.Load(SceneWorld, buildIndex) is not null;
    }

    protected override void OnCreate()
    {
        UIStarSetup();
        UIDungSetup();
    }
}
