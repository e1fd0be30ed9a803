/*
 * Drives the planet sandbox from its title scene with small scripts of taps and waits, and reads
 * the outcome from the managers' fields, the scene's nodes and the log. The constructor has
 * already reached the planet when a test body begins. SetLevel, OnlyTheCow and ShowStanding then
 * put the world into a known state without playing up to it, and Play lets time pass so that
 * animals and grounds react.
 */
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Sandbox;
using Brambello.Game.Sandbox.Animals;
using Brambello.Game.Sandbox.Balloons;
using Brambello.Game.Sandbox.Planet;
using Brambello.Game.Sandbox.Scenery;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;

namespace Brambello.Game.Tests.Sandbox;

public sealed class SandboxTests : WholeGameTest
{
    private const string ToPlanet = "until btn_start\nwait 0.5\ntap btn_start\nuntil btn_use_star\nwait 1.2";

    public SandboxTests() : base(SandboxScenes.Title)
    {
        // Seeded before the script runs, so that random choices on the planet repeat from run to
        // run.
        Run.Set(new RandomSource(seed: 1));
        Play(ToPlanet);
    }

    /// <summary>
    /// Looked up at each use, because the planet can be left for the title and entered again.
    /// </summary>
    private Brambel_WorldManager Manager => SceneWorld.Find<Brambel_WorldManager>()!;

    private Brambel_Map_Master Map => Manager._sMapMaster!;

    /// <summary>
    /// Keeps the order of the manager's list; OnlyTheCow relies on the cow being first.
    /// </summary>
    private IEnumerable<Node> Animals => Manager._sAnimalManager!._animalManager.Select(static entry => entry._animal!);

    [Fact]
    public void Stars_fill_a_ground_and_wait_until_the_next_one_is_opened()
    {
        Play("tap btn_use_star\nwait 2");
        Assert.Equal(0, Manager._sOpenLevel);

        // The second tap follows at once and opens nothing, as the first step is still under way.
        // Of the six taps below five lead from level 1 to 6, and the last is refused because the
        // ground is full: 10 stars - 6 steps = 4 left.
        Play("tap btn_add_stars\ntap btn_use_star\ntap btn_use_star\nwait 2");
        Assert.Equal(1, Manager._sOpenLevel);
        for (int i = 0; i < 6; i++)
            Play("tap btn_use_star\nwait 2");
        Assert.Equal((6, 4), (Manager._sOpenLevel, Manager._sMyStar));
        Assert.False(Map._sMaps[1].Node.Shown);

        Play("tap btn_ground\nwait 8\ntap btn_use_star\nwait 3");
        Assert.Equal((7, 3), (Manager._sOpenLevel, Manager._sMyStar));
        Assert.Equal(0, Manager._sWorldCloud!._sUIClouds[1]._scCanvas!.Alpha);
        Assert.Equal([true, true, false], Map._sMaps[1]._brambl_MapObjects[0]._mListObjPoint.Select(static point => point.Shown));
        Assert.InRange(Vector3.Distance(Manager._ac_Mover!.Node.Position, BrambelAssets.Instance.EventPosition), 0, 0.2f);
        AssertNoComplaints();
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(6, 1, 9)]
    [InlineData(7, 2, 11)]
    [InlineData(99, 3, 27)]
    public void A_level_is_spread_over_grounds_and_objects(int level, int grounds, int points)
    {
        // Starting from 18 makes the smaller levels prove that grounds and points are also closed.
        // A ground takes 6 levels and shows 9 points when full, so level 7 gives 9 + 2 = 11, and
        // 99 stops at 3 x 9 = 27.
        SetLevel(18);
        SetLevel(level);
        Assert.Equal(grounds, Map._sMaps.Count(static ground => ground.Node.Shown));
        Assert.Equal(3 - grounds, Manager._sWorldCloud!._sUIClouds.Count(static cover => cover.Node.Shown));
        Assert.Equal(points, Map.Node.GetAllBelow<Brambel_Map_Object>().Sum(static thing => thing._mListObjPoint.Count(static point => point.Shown)));
    }

    [Fact]
    public void A_free_step_opens_its_ground_and_a_reset_forgets_that_a_ground_was_due()
    {
        SetLevel(6);
        // Goes past the full ground without a star: the level rises to 7 although the player has
        // none.
        Manager.UnUseStart();
        Play("wait 9");
        Assert.Equal((7, 0), (Manager._sOpenLevel, Manager._sMyStar));

        // At 12 the second ground is full and the check finds the third one due. If the reset kept
        // that, the star spent afterwards would be refused and the level would stay at 0.
        SetLevel(12);
        Manager.ManagerStageCheck();
        Play("tap btn_reset\ntap btn_add_stars\ntap btn_use_star\nwait 2");
        Assert.Equal(1, Manager._sOpenLevel);
        Assert.DoesNotContain(Animals, static animal => animal.Shown);
    }

    [Fact]
    public void Hunger_comes_before_sleep_which_follows_a_cycle_after_the_care()
    {
        // Both counters are full at once, so the order is up to the animal. Hunger doesn't pass by
        // itself within 30 s, and after the tap nothing may show for 19 s before sleep follows.
        var cow = OnlyTheCow(static status => status._aHungry = status._aSleep = 10000);
        Play("until need 2\nwait 30");
        Assert.Equal(UnitState.hungry, cow._suControll.brambModel.unitState);

        Play("tap need\nwait 19");
        Assert.Null(SceneWorld.Find("need"));
        Play("until need 4");
        Assert.Equal(UnitState.sleep, cow._suControll.brambModel.unitState);
    }

    [Fact]
    public void Dung_ends_by_itself_appears_later_and_is_collected_by_a_tap()
    {
        var cow = OnlyTheCow(static status => status._aProduce = 10000);
        // The counter is back at 0 before any dung lies there; the dung comes later, and the label
        // counts it only after the tap.
        Play("wait 8");
        Assert.Equal(0, cow._animalState._aProduce);
        Assert.Null(SceneWorld.Find("sandbox_dung"));

        Play("until sandbox_dung 3\nwait 0.5\ntap sandbox_dung\ngone sandbox_dung 1");
        Assert.Equal("1", SceneWorld.Find("_uiDung")!.Get<Label>()!.Text);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_special_is_played_at_its_place_and_clears_itself_with_or_without_a_timeline(bool hasTimeline)
    {
        var cow = OnlyTheCow(static status => status._aSpecial1 = 10000);
        // Emptied after the counter was filled, so a special is due with nothing to play. It must
        // still end: the counter goes back to 0 and the cow wanders again, just as after a
        // timeline.
        if (!hasTimeline)
            cow._aSpecialSet.Clear();
        Play("wait 4");
        Assert.Equal(hasTimeline, cow._suControll._myDirector!.Running);
        if (hasTimeline)
            Assert.InRange(Vector3.Distance(cow.Node.Position, cow._aSpecialSet[0]._targetPosition), 0, 0.5f);

        Play("wait 6");
        Assert.Equal((0, Bramb_AI_State.wandering), (cow._animalState._aSpecial1, cow._suControll.befState));
    }

    [Fact]
    public void A_swimmer_goes_ashore_before_it_shows_a_need()
    {
        var cow = OnlyTheCow(static status => status._aPain = 10000);
        // The need is due at once, but the cow is put into the pond. It may show only when
        // _waterCheck is false again.
        cow.Node.Position = SceneWorld.Find("pond")!.Position;
        Play("wait 0.6");
        Assert.True(cow._suControll._waterCheck);
        Assert.Null(SceneWorld.Find("need"));

        Play("until need 15");
        Assert.False(cow._suControll._waterCheck);
    }

    [Fact]
    public void No_balloon_is_taken_from_another_animal_and_the_pool_shrinks_again()
    {
        var pool = Manager._suiWorldManager!;
        Play("tap btn_reset");
        // With all balloons switched off, the 12 counted below are those asked for here. They are
        // asked for without a frame between them, so handing out a busy one again would give fewer
        // than 12.
        pool._useAnimalBalloons.ForEach(static balloon => balloon.Active = false);
        for (int i = 0; i < 12; i++)
            Manager.SetUIBalloons(Animals.First(), Brambel_Animal_Emotion.Happy);
        Assert.Equal(12, pool._useAnimalBalloons.Count(static balloon => balloon.Active));

        Play("wait 2.1");
        pool.AutoDeleteList();
        Assert.Equal(9, pool._useAnimalBalloons.Count);
    }

    [Fact]
    public void All_animals_begin_dry_and_stay_on_walkable_ground()
    {
        Assert.Equal(["cow", "duck"], Animals.Where(static animal => animal.Shown).Select(static animal => animal.Name));
        Play("tap btn_levels\ntap btn_levels\ntap btn_animals\nwait 0.1");
        Assert.All(Animals, static animal => Assert.False(animal.Get<Brambel_Unit_Controll>()!._waterCheck));

        Play("wait 60");
        Assert.All(Animals, animal => Assert.True(animal.Shown && SceneWorld.Walking.Sample(animal.Position, reach: 0.3f) is not null));
        AssertNoComplaints();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_coward_runs_from_a_threat_unless_it_shows_a_need(bool isHungry)
    {
        var cow = OnlyTheCow(status => status._aHungry = isHungry ? 10000 : 0);
        cow._defaultAI_State = cow._suControll.aiState = Bramb_AI_State.standby;
        cow._suControll._coward = true;
        Play("wait 1");
        // The cow's target is set to its own place, so that it has no walk left over and a growing
        // distance can come only from running away.
        var before = cow._suControll.Target = cow.Node.Position;

        // Inside the cow's reach at 1.9. The dog has no AI and stands still, so after 4 s the
        // distance tells whether the cow ran: over 4 if it did, less if its need held it.
        var dog = ShowStanding("dog", before + new Vector3(0, 0, 1.9f));
        Play("wait 4");
        Assert.Equal(!isHungry, Vector3.Distance(cow.Node.Position, dog.Node.Position) > 4);
    }

    [Fact]
    public void A_follower_catches_up_with_its_leader()
    {
        Manager._sAnimalManager!.AllDeActive();
        var cow = ShowStanding("cow", new(0, 0, 1));
        var dog = ShowStanding("dog", new(0, 0, -10));
        // Nobody names a leader; the cow is the only other animal shown. The checks read where the
        // dog is heading: its base is the cow's position, and its target lies within _headFarRange
        // of it.
        dog.aiState = Bramb_AI_State.follow;
        Play("wait 3");
        Assert.Equal(cow.Node.Position, dog._basePosition);
        Assert.InRange(Vector3.Distance(dog.Target, cow.Node.Position), 0, dog._headFarRange);
    }

    [Fact]
    public void A_tracker_walks_along_its_waypoints_and_settles_at_the_last()
    {
        Manager._sAnimalManager!.AllDeActive();
        var cow = ShowStanding("cow", new(0, 0, 0));
        Vector3 last = new(1, 0, -5);
        // Target is the first leg and the list holds what follows, about 2 + 3.2 units in all. The
        // state is set last, when the route is complete, and the end of the route becomes the base
        // for wandering.
        cow.Target = new(0, 0, -2);
        cow._moveTargetPosition.Add(last);
        cow.aiState = Bramb_AI_State.tracking;
        Play("wait 15");
        Assert.Equal(Bramb_AI_State.wandering, cow.aiState);
        Assert.InRange(Vector3.Distance(cow._basePosition, last), 0, 0.5f);
    }

    [Fact]
    public void A_special_without_a_timeline_row_is_named_in_the_log_and_left_out()
    {
        var cow = Animals.First().Get<Brambel_Unit_AI>()!;
        // Written into the row's array before LoadAnimalState reads it again. The unknown 77 costs
        // only its own entry: two specials remain, and a single warning names it.
        GameTableManager.GetNullableData<TableAnimal_Set>(1)!.Value.specialSet![1] = 77;
        Manager._sAnimalManager!.LoadAnimalState(cow.Node, index: 1);
        Assert.Equal(2, cow._aSpecialSet.Count);
        Assert.Contains("77", Assert.Single(Log.Entries, static entry => entry.Level == LogLevel.Warning).Text);
    }

    [Fact]
    public void A_receivers_only_effect_stays_off_until_an_animal_touches_it()
    {
        Manager._sAnimalManager!.AllDeActive();
        var flower = SceneWorld.Find("flower")!;
        var effect = Assert.Single(flower.Get<Brambel_EventReceiver>()!._sVFX)!;
        // Switched on by hand first, so that the check proves that showing the flower turns the
        // effect off, not that it was off anyway.
        effect.Active = true;
        flower.Active = false;
        flower.Active = true;
        Assert.False(effect.Active);

        var cow = ShowStanding("cow", flower.Position + new Vector3(0.5f, 0, 0));
        Play("wait 0.1");
        Assert.True(effect.Shown);
        Assert.Equal(cow.Node.Position, effect.Position);
    }

    [Fact]
    public void A_step_is_closed_again_and_an_object_closes_down_to_minus_one()
    {
        SetLevel(7);
        Map.MapLevelDown();
        Assert.False(Map._sMaps[1].Node.Shown);

        var thing = Map._sMaps[0]._brambl_MapObjects[0];
        // Steps and points don't run in parallel: step 1 shows two points and step 0 none. Since
        // -1 shows none either, only _mObjOpenLevel tells the last two apart.
        foreach (var (step, points) in new[] { (1, 2), (0, 0), (-1, 0) })
        {
            thing.MapOpenDelete();
            Assert.Equal((step, points), (thing._mObjOpenLevel, thing._mListObjPoint.Count(static point => point.Shown)));
        }
    }

    [Theory]
    [InlineData(12, 0.72f, 0.87f, 0.9f)]
    [InlineData(6, 0.589f, 0.731f, 0.841f)]
    [InlineData(24, 0.195f, 0.312f, 0.663f)]
    public void The_hour_colours_the_sky(float hour, float red, float green, float blue)
    {
        SceneWorld.Find<Brambel_Sky_Manager>()!.DayTime = hour;
        var background = SceneWorld.Painter.MainCamera!.Background;
        Assert.InRange(Vector3.Distance(new(red, green, blue), new(background.R, background.G, background.B)), 0, 0.002f);
    }

    [Fact]
    public void Stars_outlast_the_title_and_a_low_quality_takes_shadows_and_shine_away()
    {
        // Set before the trip to the title, so that the planet is built anew under the low
        // quality. The label then shows the ten stars added before the scene changed.
        BrambelSystem.Instance.graphicQuality = GraphicQuality.Low;
        Play($"tap btn_add_stars\ntap btn_title\n{ToPlanet}");
        Assert.Equal("10", SceneWorld.Find("_uiStar")!.Get<Label>()!.Text);
        Assert.False(SceneWorld.Painter.Sun!.Shadows);
        Assert.Equal(Surface.Ground, SceneWorld.Find<ORB_MaterialChanger>()!.mr.Surface);
        AssertNoComplaints();
    }

    private static void AssertNoComplaints() => Assert.DoesNotContain(Log.Entries, static entry => entry.Level != LogLevel.Info);

    private void SetLevel(int level)
    {
        Manager._sOpenLevel = level;
        // Changing the number alone leaves the map as it was; this call brings grounds, covers and
        // points in line with it.
        Manager.SetMapLevel();
    }

    /// <summary>Shows an animal that has no needs and stays where it is put.</summary>
    private Brambel_Unit_Controll ShowStanding(string name, Vector3 place)
    {
        var animal = Animals.First(animal => animal.Name == name);
        animal.Position = place;
        animal.Active = true;
        // The AI part goes and the Brambel_Unit_Controll stays, so callers can still give the
        // animal a state and a target.
        animal.Get<Brambel_Unit_AI>()!.Destroy();
        var unit = animal.Get<Brambel_Unit_Controll>()!;
        unit.aiState = Bramb_AI_State.standby;
        return unit;
    }

    /// <summary>Shows the cow anew and alone, with no counters but those that are filled here.</summary>
    private Brambel_Unit_AI OnlyTheCow(Action<AnimalStatus> fill)
    {
        Manager._sAnimalManager!.AllDeActive();
        var cow = Animals.First().Get<Brambel_Unit_AI>()!;
        cow.Node.Active = true;
        var status = cow._animalState;
        // Cleared after the cow is shown and before fill runs, so that what a test fills in is all
        // that is due. Callers use 10000 for a need that is due at once.
        status._aPain = status._aHungry = status._aSleep = status._aProduce = status._aSpecial1 = status._aSpecial2 = status._aSpecial3 = 0;
        fill(status);
        return cow;
    }
}
