using System.Numerics;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.State;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.Tests.WorldMap;

/// <summary>A farm of one ground, three animals and a decoration, and a savannah that costs 100 gold.</summary>
public sealed class WorldStateTests : StateTest
{
    private const int Farm = 310000, Savannah = 320000, Cow = 312001, Sheep = 312002, Duck = 312003;
    private const int FirstStep = 313001, DecoStep = 313005, Complete = 313006;
    private const int Gold = 10, Hammer = 9010;

    public WorldStateTests()
    {
        Tables["system/config_account.csv"] += """

            6,themeBasicEntry,310000
            7,themeInit,{310000}
            8,naviInit,{313001}
            9,animalStateRandom,"{1,30}"
            10,animalStateMax,100
            """;
        Tables["config_FE.csv"] += "\n10,stuffDropMax,1.5\n11,animalDropGold,5\n12,animalStateRecoverTime,600";
        Tables["theme.csv"] = "index,stageLimit,themeLimit,naviStartId,moneyType,price\n310000,0,0,313001,10,0\n320000,10002,310000,323001,10,100";
        Tables["theme_ground.csv"] = "index,theme\n310001,310000";
        Tables["theme_deco.csv"] = "index,theme\n311001,310000";
        Tables["theme_navi.csv"] = """
            index,type,theme,stageRequire,objectId
            313001,1,310000,10000,310001
            313002,3,310000,10001,312001
            313003,3,310000,10001,312002
            313004,3,310000,10001,312003
            313005,2,310000,10002,311001
            313006,0,310000,10002,0
            """;
        Tables["actor.csv"] = "index,actorModels\n312001,1\n312002,2\n312003,2";
        Tables["actor_models.csv"] = "index,sickAdd,hungerAdd\n1,2,1\n2,0,0";
        Tables["actor_state.csv"] = "index,sick,hunger,sleep,produce\n1,3,4,7,6";
        Start();
    }

    private static int Navi => Store.Worlds.GetWorldData(Farm)!.world.navi;

    private static bool Accepts(IMessage message) => GameSceneManager.Instance.SendMessage(message);

    private static BuyActorMsg Arrival(int actor, int step) => new(GameTableManager.GetNullableData<ActorTable>(actor)!.Value, step);

    private static void BuildUpTo(int navi)
    {
        Store.Worlds.SetNaviIndex(Farm, navi);
        Store.Actors.ActorWrappingData();
    }

    [Fact]
    public void Each_step_is_taken_once_and_outlives_a_kill()
    {
        IMessage[] steps =
        [
            new GroundBuildingMsg(310001, FirstStep), Arrival(Cow, 313002), Arrival(Sheep, 313003), Arrival(Duck, 313004),
            new DecoBuildingMsg(Hammer, 3, 311001, DecoStep),
        ];
        foreach (var (passed, step) in steps.Index())
        {
            Assert.True(Accepts(step));
            Assert.False(Accepts(step));
            Start();
            Assert.Equal(FirstStep + passed + 1, Navi);
        }

        Assert.Equal((3, 5), (Store.Actors.GetWorldActorCount(Farm), Store.Items.GetItemCount(Hammer)));
        Assert.Equal([1, 2], Store.GameCache.worldCache.actorSpecies);
        Assert.False(Accepts(new GroundBuildingMsg(310001, Complete)));
    }

    [Theory]
    [InlineData(Complete, 10002, 100, true)]
    [InlineData(Complete, 10001, 100, false)]
    [InlineData(DecoStep, 10002, 100, false)]
    [InlineData(Complete, 10002, 99, false)]
    public void A_theme_needs_the_one_before_its_stage_and_its_price(int navi, int won, int gold, bool bought)
    {
        BuildUpTo(navi);
        Store.Stages.SetFinalStage(won);
        Store.GameCache.inventoryCache.gold.gold = gold;

        Assert.Equal(bought, Accepts(new WorldBuyMsg(Savannah)));
        Assert.Equal((bought, bought ? 0 : gold), (Store.Worlds.IsHaveWorld(Savannah), Store.Items.GetItemCount(Gold)));
    }

    [Fact]
    public void A_theme_is_not_bought_twice_nor_without_owning_the_one_before()
    {
        BuildUpTo(Complete);
        Store.Stages.SetFinalStage(10002);
        Store.Items.AddItem(Gold, 500);
        Assert.True(Accepts(new WorldBuyMsg(Savannah)));
        Assert.Equal(323001, Store.Worlds.GetWorldData(Savannah)!.world.navi);
        Assert.False(Accepts(new WorldBuyMsg(Savannah)));

        Store.GameCache.worldCache.worlds.Clear();
        Assert.False(Accepts(new WorldBuyMsg(Savannah)));
        Assert.Equal(500, Store.Items.GetItemCount(Gold));
    }

    [Theory]
    [InlineData(FirstStep, new int[0])]
    [InlineData(313004, new[] { Cow, Sheep })]
    public void The_animals_of_passed_steps_come_back(int navi, int[] animals)
    {
        BuildUpTo(navi);
        Assert.Equal(animals, Store.Actors.GetActorList(Farm)!.Keys);
    }

    [Fact]
    public void Counters_rise_in_order_until_one_is_full_and_go_on_after_care()
    {
        BuildUpTo(313003);
        var cow = Store.Actors.GetActorData(Cow)!;
        (cow.mPain, cow.mHungry, cow.mSleep, cow.mProduce) = (95, 96, 50, 10);
        for (int tick = 0; tick < 11; tick++)
        {
            Store.Actors.ActorStatusUpdate();
            Assert.Equal([100, 100, 50, 10], new int[] { cow.mPain, cow.mHungry, cow.mSleep, cow.mProduce });
        }

        cow.mPain = 10;
        Store.Actors.ActorStatusUpdate();
        Assert.Equal(10, cow.mPain);

        Store.Actors.SetActorRecoveryTime(Cow);
        Clock.Now += 599;
        Store.Actors.SetActorRecoveryTime(Cow);
        Assert.Equal((Noon + 600, false), (cow.mRecoveryTime, Store.Actors.IsOverRecoveryTime(Cow)));

        Store.Actors.ResetActorStatusValue(Cow, ActorState.PAIN);
        Assert.Equal((0, 10, 0L), (cow.mPain, cow.mProduce, cow.mRecoveryTime));
        Assert.All([cow.mHungry, cow.mSleep], drawn => Assert.InRange(drawn, 1, 29));
        Store.Actors.ActorStatusUpdate();
        Assert.Equal((5, 16), (cow.mPain, cow.mProduce));
    }

    [Fact]
    public void Drops_are_limited_stay_in_their_animals_theme_and_pay_once()
    {
        BuildUpTo(DecoStep);
        Store.Worlds.AddWorldData(Savannah);
        Store.Worlds.SetLastShowWorld(Savannah);
        for (int i = 0; i < 6; i++)
            Assert.True(Accepts(new CreateProduceItemMsg { index = Cow, genPos = new(Math.Min(i, 1)) }));
        ProduceItemData[] drops = [.. Store.Worlds.GetProduceItemList(Farm)!];
        Assert.Equal(Enumerable.Repeat(Vector3.One, 5), drops.Select(static drop => drop.pos));

        Assert.True(Accepts(new AcquireProduceItemMsg(drops[0])));
        Assert.False(Accepts(new AcquireProduceItemMsg(drops[0])));
        Assert.Equal((105, 4), (Store.Items.GetItemCount(Gold), Store.Worlds.GetProduceItemList(Farm)!.Count));
        Assert.Null(Store.Worlds.GetProduceItemList(Savannah));
    }

    [Fact]
    public void Care_and_haste_are_paid_for_or_refused()
    {
        BuildUpTo(313003);
        Assert.False(Accepts(new RequireActorMsg(Sheep, 0, Hammer, 1)));
        Assert.False(Accepts(new RequireActorMsg(Cow, 0, Hammer, 3)));
        Assert.True(Accepts(new RequireActorMsg(Cow, 0, Hammer, 2)));
        Assert.False(Accepts(new BuildImmediatelyMsg(7, 51)));
        Assert.True(Accepts(new BuildImmediatelyMsg(7, 50)));

        var logs = Store.LogsCache.commons.Select(static log => ((LogSubType)log.subType, log.quantity, log.total, log.val1));
        Assert.Equal([(LogSubType.ANIMAL_CARE, -2, 0, Cow), (LogSubType.BUILD_INSTANT, -50, 0, 7)], logs);
    }
}
