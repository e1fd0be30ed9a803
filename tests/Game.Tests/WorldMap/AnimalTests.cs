using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Platform;
using Brambello.Engine.Widgets;
using Brambello.Game.State.Records;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.Tests.WorldMap;

public sealed class AnimalTests : FarmTest
{
    private const int Gold = 10;

    /// <summary>The middle of the meadow's pond, seen from the island.</summary>
    private static readonly Vector3 pond = new(-3.9f, 0, -6.5f);

    public static TheoryData<int> Themes => [Farm, 320000, 330000, 340000, 350000];

    /// <summary>Takes black pictures, and notes whether the balloon is out of the way.</summary>
    private sealed class Photographer(ActorBalloon balloon) : IScreenshots
    {
        public bool SeesBalloon { get; private set; } = true;

        public Texture Take(DrawList drawList)
        {
            SeesBalloon = balloon.Node.Shown;
            return new("black", 1, 1, static use => use([0, 0, 0, 255]));
        }
    }

    private static ActorBalloon BalloonOf(Actor actor) => actor.Node.GetBelow<ActorBalloon>(hiddenToo: true)!;

    private void UntilShows(Actor actor, ActorAniState animation) => Until(() => actor.GetAniState() == animation);

    private Actor Ill(string name)
    {
        var actor = Animal(name);
        actor.mStatus!.mPain = Full;
        UntilShows(actor, ActorAniState.PAIN);
        return actor;
    }

    private Actor InPond(string name)
    {
        var actor = Animal(name);
        Until(() => actor.GetCurrentStateEnum() == ActorState.IDLE);
        actor.Node.LocalPosition = pond;
        Until(() => actor.Movement.mWaterIn, 0.1);
        return actor;
    }

    [Theory]
    [MemberData(nameof(Themes))]
    public void Animals_roam_for_minutes_without_leaving_the_walkable_ground_or_getting_stuck(int theme)
    {
        ShowFinished(theme);
        var animals = Map.GetAllActor();
        var lastState = animals.ToDictionary(actor => actor, actor => (State: ActorState.NONE, Since: 0));
        var moves = animals.ToDictionary(actor => actor, _ => 0);
        for (int frame = 0; frame < 3 * 60 * 60; frame++)
        {
            Frame();
            foreach (var actor in animals)
            {
                var state = actor.GetCurrentStateEnum();
                Assert.True(SceneWorld.Walking.Sample(actor.Node.Position, 0.05f) is not null, $"{actor.Node.Name} is off the grid in {state}.");
                Assert.True(frame - lastState[actor].Since < 30 * 60, $"{actor.Node.Name} is stuck in {state}.");
                if (state == lastState[actor].State)
                    continue;

                lastState[actor] = (state, frame);
                if (state != ActorState.IDLE)
                    moves[actor]++;
            }
        }

        Assert.All(moves, each => Assert.True(each.Value is > 8 and < 90, $"{each.Key.Node.Name} set off {each.Value} times."));
    }

    [Fact]
    public void Every_animal_has_its_food_dust_and_spray()
    {
        Assert.NotEmpty(Map.GetAllActor());
        Assert.All(Map.GetAllActor().Select(actor => actor.Effects), effects =>
            Assert.Equal((1, 1, 1), (effects.mVFXFoodDummy!.ChildCount, effects.mVFXWalkDummy!.ChildCount, effects.mVFXSwimDummy!.ChildCount)));
    }

    [Fact]
    public void A_shy_animal_runs_from_a_fierce_one_and_a_follower_catches_up()
    {
        var (sheep, dog, pig, cow) = (Animal("sheep"), Animal("dog"), Animal("pig"), Ill("cow"));
        Ill("dog");
        Until(() => sheep.GetCurrentStateEnum() == ActorState.IDLE);
        sheep.Node.Position = dog.Node.Position + Vector3.UnitX;
        Until(() => sheep.mBaseAnimator.StateName is "Run" or "Swim", 0.3);
        Assert.Equal(ActorState.RUNAWAY, sheep.GetCurrentStateEnum());
        Until(() => sheep.GetThreatActor() is null);

        Until(() => pig.GetCurrentStateEnum() == ActorState.IDLE);
        pig.Node.LocalPosition = new(1.5f, 0, -10);
        Until(() => pig.GetCurrentStateEnum() == ActorState.FOLLOW);
        Until(() => pig.GetCurrentStateEnum() == ActorState.IDLE);
        Assert.True(Vector3.Distance(pig.Node.Position, cow.Node.Position) < pig.GetActorTable().leaderDistance);
    }

    /// <summary>The counters rise as often as in an hour, but twenty times as fast.</summary>
    [Theory]
    [MemberData(nameof(Themes))]
    public void Within_an_hour_of_care_every_need_comes_up(int theme)
    {
        ShowFinished(theme);
        var needs = new Dictionary<ActorState, int> { [ActorState.PAIN] = 0, [ActorState.HUNGRY] = 0, [ActorState.SLEEP] = 0 };
        for (int tick = 0; tick < 3600 / Config.animalAICycleTime; tick++)
        {
            Store.Actors.ActorStatusUpdate();
            Seconds(Config.animalAICycleTime / 20.0);
            foreach (var actor in Map.GetAllActor().Where(actor => actor.mStatus!.mRecoveryTime > 0 && needs.ContainsKey(actor.GetCurrentStateEnum())))
            {
                needs[actor.GetCurrentStateEnum()]++;
                actor.OnDebuffStateClick();
            }
        }

        Assert.All(needs.Values, count => Assert.True(count * 6 > needs.Values.Sum(), string.Join(", ", needs)));
    }

    [Fact]
    public void Pain_comes_before_hunger_and_a_pill_cures_it()
    {
        Animal("cow").mStatus!.mHungry = Full;
        var cow = Ill("cow");
        var sign = BalloonOf(cow).mState.Single(static icon => icon.Active).Get<AtlasSprite>()!;
        Assert.Equal(GameTableManager.GetNullableData<ItemTable>(Config.animalCure)?.icon, sign.SpriteName);
        Store.Items.AddItem(Config.animalCure, 2);
        long pills = Store.Items.GetItemCount(Config.animalCure);
        Play("wait 0.5\ntap cow/Balloon/AnimalBalloon/world_sign/sway/bubble\nuntil UIItemUsePopup");
        SceneWorld.Find<UIItemUsePopup>()!.OnConfirmClick();
        var kept = GamePlayFile.Read()!;
        int pain = kept.worldCache.worlds[Farm].actors[cow.mStatus!.mIndex].mPain;
        Assert.Equal((pills - 1, 0), (kept.inventoryCache.items[Config.animalCure].quantity, pain));
        Seconds(0.1);
        Assert.Equal((pills - 1, 0, 0L), (Store.Items.GetItemCount(Config.animalCure), (int)cow.mStatus!.mPain, cow.mStatus.mRecoveryTime));
        Assert.False(BalloonOf(cow).Node.Shown);
    }

    [Fact]
    public void A_picture_leaves_the_balloons_out_and_they_come_back()
    {
        var balloon = BalloonOf(Ill("cow"));
        var photographer = new Photographer(balloon);
        PlatformServices.Instance.Screenshots = photographer;
        Rig.ScreenShot();
        Assert.Equal((false, true), (photographer.SeesBalloon, balloon.Node.Shown));
    }

    [Fact]
    public void Confirming_a_cure_after_the_pain_has_ended_spends_nothing()
    {
        var cow = Ill("cow");
        Store.Items.AddItem(Config.animalCure, 1);
        long pills = Store.Items.GetItemCount(Config.animalCure);
        BalloonOf(cow).OnClickBalloon();
        cow.mStatus!.mRecoveryTime = 1;
        Seconds(0.5);
        Assert.Equal(0, cow.mStatus.mPain);
        SceneWorld.Find<UIItemUsePopup>()!.OnConfirmClick();
        Assert.Equal(pills, Store.Items.GetItemCount(Config.animalCure));
    }

    [Fact]
    public void A_hungry_animal_eats_once_and_goes_on()
    {
        var cow = Animal("cow");
        cow.mStatus!.mHungry = Full;
        UntilShows(cow, ActorAniState.HUNGRY);
        cow.OnDebuffStateClick();
        Seconds(2.3);
        cow.OnDebuffStateClick();
        Assert.True(cow.Effects.mVFXFoodDummy!.Shown);
        Until(() => cow.GetCurrentStateEnum() == ActorState.IDLE, 0.3);
        Assert.False(cow.Effects.mVFXFoodDummy.Shown);
    }

    [Fact]
    public void A_need_that_begins_in_the_special_idle_keeps_its_balloon_and_waking_is_free()
    {
        var cow = Animal("cow");
        UntilShows(cow, ActorAniState.IDLE);
        cow.ChangeStateAni(ActorAniState.SPECIAL_IDLE);
        Frame();
        cow.mStatus!.mSleep = Full;
        Seconds(3);
        Assert.Equal("Sleep", cow.mBaseAnimator.StateName);
        Assert.True(BalloonOf(cow).Node.Shown);
        BalloonOf(cow).OnClickBalloon();
        Assert.Equal((ActorState.IDLE, 0), (cow.GetCurrentStateEnum(), (int)cow.mStatus.mSleep));
    }

    [Fact]
    public void A_swimmer_that_falls_ill_leaves_the_pond_first_while_its_recovery_time_runs()
    {
        var duck = InPond("duck");
        duck.mStatus!.mPain = Full;
        Until(() => duck.mBaseAnimator.StateName == "Swim", 0.2);
        Assert.Equal(ActorState.PAIN, duck.GetCurrentStateEnum());
        Assert.NotEqual(0, duck.mStatus.mRecoveryTime);
        UntilShows(duck, ActorAniState.PAIN);
        Seconds(0.1);
        Assert.False(duck.Movement.mWaterIn);
    }

    [Fact]
    public void An_animal_comes_out_of_a_pond_and_gets_up_over_several_frames()
    {
        var (cow, duck) = (Animal("cow"), InPond("duck"));
        Seconds(1);
        duck.mStatus!.mPain = Full;
        Watch(duck, () => duck.GetAniState() == ActorAniState.PAIN);

        cow.mStatus!.mSleep = Full;
        Until(() => cow.mBaseAnimator.StateName == "Sleep");
        cow.OnDebuffStateClick();
        Watch(cow, () => cow.mBaseAnimator is { StateName: "Idle" or "Hop", StateTime: > 0.3 });

        void Watch(Actor actor, Func<bool> end)
        {
            var toy = actor.GetGraphicObject().Find("Body/Trunk/toy")!;
            var heights = new List<float>();
            Until(() =>
            {
                heights.Add(toy.ToWorldPoint(Vector3.UnitY).Y);
                return end();
            });
            Assert.True(heights.Max() - heights.Min() > 0.3f);
            Assert.True(heights.Zip(heights.Skip(1), static (before, after) => Math.Abs(after - before)).Max() < 0.2f);
        }
    }

    [Fact]
    public void Hidden_and_shown_an_animal_floats_again_and_pain_is_cured()
    {
        var (cow, duck) = (Ill("cow"), InPond("duck"));
        Map.ShowAllActor(show: false);
        Map.ShowAllActor(show: true);
        Until(() => duck.mBaseAnimator.StateName is "Float" or "Swim", 2);
        Assert.Equal(0, cow.mStatus!.mPain);
    }

    [Fact]
    public void One_tap_collects_every_drop_once()
    {
        Animal("cow").mStatus!.mProduce = Animal("pig").mStatus!.mProduce = Full;
        Until(() => Store.Worlds.GetProduceItemList(Farm) is { Count: 2 });
        long gold = Store.Items.GetItemCount(Gold);
        var drop = SceneWorld.Find<ActorProduce>()!;
        drop.OnSelectable();
        Assert.Equal(gold + 2 * Config.animalDropGold, GamePlayFile.Read()!.inventoryCache.gold.gold);
        Seconds(1);
        drop.OnSelectable();
        Seconds(0.6);
        Assert.Equal(gold + 2 * Config.animalDropGold, Store.Items.GetItemCount(Gold));
        Assert.Null(SceneWorld.Find<ActorProduce>());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_special_plays_at_its_place_and_ends_where_it_began(int special)
    {
        var cow = Animal("cow");
        var status = cow.mStatus!;
        (special == 0 ? ref status.mSpecial1 : ref special == 1 ? ref status.mSpecial2 : ref status.mSpecial3) = Full;
        Until(() => cow.Timeline.IsPlaying);
        GameTableManager.GetData<ActorTimeLineTable>(cow.GetActorTable().specialSet![special], out var row);
        var last = Vector3.Zero;
        for (int frames = 0; cow.Timeline.IsPlaying; frames++)
        {
            Assert.True(frames < 600);
            last = cow.GetGraphicObject().Position;
            Frame();
        }

        Assert.Equal(row.targetPosition, cow.Node.LocalPosition);
        Assert.True(Vector3.Distance(last, cow.GetGraphicObject().Position) < 0.05f);
        Assert.Equal((ActorState.IDLE, 0), (cow.GetCurrentStateEnum(), cow.GetSpecialStatusValue(special)));
    }

    /// <summary>A sign, a sound or an effect takes its memory when it is first shown, which the first of the tries does.</summary>
    [Theory]
    [MemberData(nameof(Themes))]
    public void Minutes_of_roaming_needs_drops_and_specials_allocate_nothing(int theme)
    {
        const int FramesForEachWish = 20 * 60;
        ShowFinished(theme);
        var animals = Map.GetAllActor();
        Action<ActorStatusData>[] wishes =
        [
            static status => status.mProduce = Full, static status => status.mHungry = Full, static status => status.mSpecial1 = Full,
            static status => status.mPain = Full, static status => status.mProduce = Full, static status => status.mSpecial2 = Full,
            static status => status.mSleep = Full, static status => status.mSpecial3 = Full, static _ => { },
        ];
        var seen = new HashSet<ActorState>(capacity: 16);

        long allocated = Allocation.Of(() =>
        {
            seen.Clear();
            for (int frame = 0; frame < wishes.Length * FramesForEachWish; frame++)
            {
                foreach (var actor in animals)
                {
                    if (frame % FramesForEachWish == 0)
                        wishes[frame / FramesForEachWish](actor.mStatus!);
                    if (frame % FramesForEachWish == FramesForEachWish / 2 && actor.mStatus!.mRecoveryTime > 0)
                        actor.mStatus.mRecoveryTime = 1;
                    seen.Add(actor.GetCurrentStateEnum());
                }

                SceneWorld.Frame(1 / 60.0);
            }
        });

        Assert.Equal(0, allocated);
        Assert.Superset(new HashSet<ActorState> { ActorState.WANDERING, ActorState.HUNGRY, ActorState.PAIN, ActorState.PRODUCE, ActorState.SPECIAL }, seen);
    }

    /// <summary>A toy is in the way when a vertex of it lies at the height of an animal's body. Animals may brush through flowers and ferns.</summary>
    [Theory]
    [MemberData(nameof(Themes))]
    public void No_walkable_ground_lies_inside_a_large_toy(int theme)
    {
        const float Knee = 0.3f, Back = 1.2f, TallestPlant = 1.45f;
        ShowFinished(theme);
        var island = WorldScene.Planet!;
        var inTheWay = new List<string>();
        foreach (var toy in island.GetAllBelow<ModelRenderer>().Where(static toy => toy.Surface == Surface.Toy))
        {
            Vector3[] corners = [.. toy.Model!.Read().Vertices.Select(vertex => toy.Node.ToWorldPoint(vertex.Position) - island.Position)];
            if (corners.Max(static corner => corner.Y) - corners.Min(static corner => corner.Y) <= TallestPlant)
                continue;
            if (corners.Any(corner => corner.Y is > Knee and < Back && SceneWorld.Walking.Grid.Contains(new Vector2(corner.X, corner.Z))))
                inTheWay.Add($"{toy.Model.Name} at {toy.Node.LocalPosition}");
        }

        Assert.True(inTheWay.Count == 0, string.Join('\n', inTheWay));
    }
}
