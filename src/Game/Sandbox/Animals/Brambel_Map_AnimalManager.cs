/*
 * Builds one hidden animal for each table row of the scene's theme and keeps them in a roster with
 * the level each one needs. Creation loads the roster; the first frame starts a routine that waits
 * for a physics step and then shows the animals whose level is reached. Rows also set up each
 * animal's controller and its list of special acts. Visibility rests on flags in the roster, which
 * CanOpenSetup has to refresh after the open level changes.
 */
using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Tables;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>
/// The order counts, because SetMapThema turns the position of a theme into its table number.
/// </summary>
public enum Brambel_Map_Thema { Grassland, Savana, Jungle, Iceland, Jurassic }

/// <summary>Names the template of a species.</summary>
public sealed class AnimalObjectDB : Component
{
    public int _objectID;
    public string _animalObj = "";
}

/// <summary>One animal of the roster.</summary>
/// <param name="_themeLv">The open level from which it may be shown.</param>
public sealed record AnimalManager(Node? _animal, int _themeLv)
{
    /// <summary>Whether its level is reached, and whether it was bought.</summary>
    public bool _canOpen, _opend;
}

/// <summary>Makes the animals of a theme from their table, and shows those whose level the planet has reached.</summary>
public sealed class Brambel_Map_AnimalManager : Component
{
    private const int FirstTheme = 310000, ThemeStep = 10000;

    public Brambel_Map_Thema _sceneTheme;
    /// <summary>
    /// The first entry is the fallback for unknown species, and of two with the same id the later
    /// one wins.
    /// </summary>
    public AnimalObjectDB[] _animalObjDB = [];
    public int _mapOpenLevel;
    private int _theme_Num = FirstTheme;

    public List<AnimalManager> _animalManager { get; } = [];

    /// <summary>
    /// Jungle is 2, so it gives 310000 + 2 * 10000 = 330000.
    /// </summary>
    public void SetMapThema() => _theme_Num = FirstTheme + ThemeStep * (int)_sceneTheme;

    public void CSVDataLoad()
    {
        SetMapThema();
        _animalManager.Clear();
        if (GameTableManager.Instance.FindTable<TableAnimal_Set>() is not { } _ta_Animals)
            return;

        // A row whose animal could not be built still gets an entry, with a null node that
        // CanOpenSetup never marks as open.
        foreach (var row in _ta_Animals)
            if (row.theme == _theme_Num)
                _animalManager.Add(new(CreateAnimal(row), row.themeLv));
        AnimalOpenCheck();
    }

    /// <summary>Finds the template of a species. An unknown one gets the first template.</summary>
    public string? FindDBAnimal(int speciesId) =>
        (Array.FindLast(_animalObjDB, entry => entry._objectID == speciesId) ?? _animalObjDB.FirstOrDefault())?._animalObj;

    public void LoadAnimalState(Node animal, int index)
    {
        if (GameTableManager.GetNullableData<TableAnimal_Set>(index) is not { } row || animal.Get<Brambel_Unit_AI>() is not { } needs)
            return;

        Configure(needs._suControll, row);
        // Has to follow Configure, which sets aiState from the row; AI_PlayB returns the animal to
        // this state after a need.
        needs._defaultAI_State = needs._suControll.aiState;
        needs._aSpecialSet.Clear();
        // Acts are picked by their place in the list, and skipped ids leave no gap: with 0, 12, 15
        // the act of 12 comes first and answers the first special counter.
        foreach (int id in row.specialSet ?? [])
            if (id > 0 && FindSpecial(id) is { } act)
                needs._aSpecialSet.Add(act);
    }

    /// <summary>
    /// Uses _canOpen as it was last computed, and unlike CanOpenBuySetup also demands _opend.
    /// </summary>
    public void AnimalOpenCheck()
    {
        foreach (var entry in _animalManager)
            entry._animal.SetActiveSelf(entry._canOpen && entry._opend);
    }

    public void CanOpenSetup()
    {
        foreach (var entry in _animalManager)
            entry._canOpen = !entry._animal.Gone() && _mapOpenLevel >= entry._themeLv;
    }

    public void CanOpenBuySetup()
    {
        CanOpenSetup();
        foreach (var entry in _animalManager)
            entry._animal.SetActiveSelf(entry._canOpen);
    }

    /// <summary>
    /// Leaves the flags alone, so a later check can show the same animals again.
    /// </summary>
    public void AllDeActive()
    {
        foreach (var entry in _animalManager)
            entry._animal.SetActiveSelf(false);
    }

    protected override void OnCreate() => CSVDataLoad();

    protected override void OnFirstFrame() => Start(ShowFirstAnimals());

    /// <summary>
    /// A missing list or one with fewer than three values gives zero; values after the third are
    /// ignored.
    /// </summary>
    private static Vector3 ToVector(float[]? values) => values is [var x, var y, var z, ..] ? new(x, y, z) : Vector3.Zero;

    /// <summary>
    /// Only these two spellings of each name match; anything else, even "FOLLOW", means wandering.
    /// </summary>
    private static Bramb_AI_State ToState(string name) => name switch
    {
        "follow" or "Follow" => Bramb_AI_State.follow,
        "standby" or "Standby" => Bramb_AI_State.standby,
        "tracking" or "Tracking" => Bramb_AI_State.tracking,
        "special" or "Special" => Bramb_AI_State.special,
        _ => Bramb_AI_State.wandering,
    };

    private IEnumerator<Wait> ShowFirstAnimals()
    {
        yield return Wait.Physics;
        CanOpenBuySetup();
        Log.Info("동물오픈");
    }

    private Node? CreateAnimal(in TableAnimal_Set row)
    {
        if (FindDBAnimal(row.speciesId) is not { } template || SceneWorld.Builder.Build(template, Node, row.animalObj) is not { } animal)
            return null;

        animal.Active = false;
        // Placed while hidden, because Brambel_Unit_AI takes the node's position as its base when
        // it is enabled.
        animal.Position = ToVector(row.genPosition);
        animal.Rotation = Quaternion.Identity;
        LoadAnimalState(animal, row.index);
        return animal;
    }

    private void Configure(Brambel_Unit_Controll unit, in TableAnimal_Set row)
    {
        unit._baseAreaSize = ToVector(row.baseAreaSize);
        // A list with fewer than two values leaves the controller's present speeds as they are,
        // and so do the pairs below.
        if (row.speedMove is [var walk, var run, ..])
            (unit._walkSpeed, unit._runSpeed) = (walk, run);
        if (row.speedSwim is [var slow, var fast, ..])
            (unit._waterWalkSpeed, unit._waterRunSpeed) = (slow, fast);
        if (row.wanderDistance is [var near, var far, ..])
            unit._wanderDistance = new(near, far);
        if (row.wanderRestTime is [var shortest, var longest, ..])
            unit._wanderRestTime = new(shortest, longest);

        // Compared with a random number from 0 to 10, so 3 makes about three moves in ten a run.
        unit._runWalkVal = row.runRate;
        unit._rndIdleVal = row.idle2Rate;

        unit._headName = row.leaderTarget ?? "";
        // On a first load, a leader from a later row is not built yet, so the order of the table
        // matters here; the name is kept either way.
        if (unit._headName != "")
            unit._headTargetTransform = Node.Find(unit._headName);
        // With 8, a follower aims at most 4 from its leader along each axis, and runs when that
        // spot is more than 16 away.
        unit._headFarRange = row.leaderDistance;

        unit._threatUnit = row.threatObject == 1;
        unit._coward = row.threatVoid == 1;
        unit._threatScale = row.threatScale;
        unit.aiState = ToState(row.stateBasic);
    }

    private AnimailSpecilSet? FindSpecial(int id)
    {
        if (GameTableManager.GetNullableData<TableTimeline_Set>(id) is not { } row)
        {
            Log.Warning($"The sandbox's timelines have no row {id}.");
            return null;
        }

        var kind = row.type == "special" ? Bramb_AI_State.special : Bramb_AI_State.tracking;
        // A zero position makes the animal act where it stands.
        return new(kind, ToVector(row.targetPosition), SceneWorld.Animators.Find(row.eventAni));
    }
}
