using Brambello.Engine.Hosting;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables;

public sealed class GameTableManagerTests : TableFixture
{
    /// <summary>Loads the archive tables with system settings of these rows.</summary>
    private void Load(string systemConfiguration = "")
    {
        Files["config_BE.csv"] = "index,keyword,value\n" + systemConfiguration;
        Play(Tables.LoadBundleTables());
    }

    [Fact]
    public void Lookups_answer_missing_without_an_error()
    {
        Assert.False(GameTableManager.GetData<ItemTable>(1, out _));
        Assert.False(GameTableManager.IsInstance());
        Files["item.csv"] = "index,name\n0,5\n7,6\n";
        Assert.True(Tables.AddTable<ItemTable>("item.csv"));
        Assert.False(Tables.AddTable<SkillTable>("skill.csv"));
        Assert.False(Tables.ContainsKey<ItemTable>(0));
        Assert.True(Tables.ContainsKey<ItemTable>(7));
        Assert.Null(GameTableManager.GetNullableData<ItemTable>(8));
        Assert.Null(Tables.FindTable<SkillTable>());
        Assert.False(Tables.FindData<QuestTable>(1, out var quest));
        Assert.Null(quest);
    }

    [Fact]
    public void A_second_file_adds_only_new_keys()
    {
        Files["text_en.csv"] = "index,text\n5,five\n3,three\n";
        Files["text_server_en.csv"] = "index,text\n3,other\n1,one\n";
        Load();
        Assert.Equal(["five", "three", "one"], Tables.FindTable<TextTable>()!.Select(row => row.text));
    }

    [Fact]
    public void A_window_row_without_a_template_stops_no_other()
    {
        Files["widget_switch.csv"] = "index,lobbyUi,widgetList,templateName\n1,0,{1},\n2,0,{1},Shop\n";
        Files["gacha.csv"] = "index,type,probability,itemId\n1,4,10,1\n";
        Load();
        Assert.Contains(Logged, line => line.Contains("key 1: templateName is empty"));
        Assert.NotNull(Tables.GetWidgetSwitchTable("Shop"));
        Assert.True(Tables.ContainsKey<GachaTable>(1));
    }

    [Fact]
    public void Loading_again_starts_afresh()
    {
        Files["gacha.csv"] = "index,type,probability,itemId\n1,4,10,1\n2,4,0,2\n3,4,30,3\n";
        Files["block_match.csv"] = "index,type\n1,Swap\n2,Swap\n";
        Files["text_en.csv"] = "index,text\n5,five\n";
        Files["text_kr.csv"] = "index,text\n5,다섯\n";
        Files["built-in/text_system_en.csv"] = "index,text\n100000000,yes\n";
        Files["built-in/text_system_kr.csv"] = "index,text\n100000000,네\n";
        Play(Tables.LoadResourcesTables());
        Load();
        var old = Tables.FindTable<TextTable>();
        Assert.Equal(("yes", "five"), (GameTableManager.GetText(100000000), GameTableManager.GetText(5)));

        LocailManager.Instance.ChangeLanguage(LanguageType.Korean, isSetPrefs: false);
        Tables.LoadReourceLocailTable();
        Assert.Equal("네", GameTableManager.GetText(100000000));
        Load();
        Assert.Empty(old!);
        Assert.Equal("다섯", GameTableManager.GetText(5));
        Assert.Equal([10, 30], Tables.GetGachaGroup(4)!.Select(row => row.probability));
        Assert.Equal(2, Tables.GetBlockMatchDatas(BlockMatchType.Swap)!.Count);
    }

    [Fact]
    public void Configuration_takes_the_first_value_or_all_of_them()
    {
        Files["config_FE.csv"] = """
            index,keyword,value
            1,CONTINUECOST,"{900,1200,1900}"
            2,friendInviteFb,"Come, play"
            3,heartMax,"{5,9}"
            4,nothingSuch,1
            5,eventStart,
            6,adBoostScoreProb,0.25
            7,platformTimeOut,15
            """;
        Load();
        var conf = Tables.ContentsConf!;

        Assert.Equal([900, 1200, 1900], conf.continueCost!);
        Assert.Equal(("Come", 5, 0.25f), (conf.friendInviteFb, conf.heartMax, conf.adBoostScoreProb));
        Assert.Equal((5, 8, 10), (Tables.WebRequestTimeOut, Tables.ReWebRequestTimeOut, Tables.PlatformWebRequestTimeOut));
        Assert.Null(Tables.FindTable<ConfigurationData>());
    }

    [Fact]
    public void Filters_names_in_any_case_and_chat_as_spelled()
    {
        Files["built-in/text_filter_all.csv"] = "index,text\n1,\n2,ab\n";
        Play(Tables.LoadResourcesTables());
        Assert.True(Tables.ContainsFilter("  xABy ", out string word));
        Assert.Equal("ab", word);
        Assert.False(Tables.ContainsFilter("a b", out _));
        Assert.Equal("xAByx**", Tables.ChangeFilter("xAByxab", '*'));
        Assert.True(GameTableManager.CheckingEmoji("hi 🐻"));
        Assert.False(GameTableManager.CheckingEmoji("é한"));
        Assert.True(GameTableManager.CheckingSpecialText("a\u3000b"));
    }

    [Fact]
    public void The_id_tells_which_table_holds_a_template()
    {
        Files["built-in/uitemplate.csv"] = "index,bundle,preloadstate,path\n29999,0,2,a\n";
        Files["uitemplate.csv"] = "index,bundle,preloadstate,path\n29998,1,0,b\n30000,1,2,c\n";
        Play(Tables.LoadResourcesTables());
        Assert.Null(Tables.GetUIPreLoadingData(PreLoadType.Lobby));
        Load();
        Assert.Equal("a", Tables.GetTemplateData(29999)?.GetPath());
        Assert.Null(Tables.GetTemplateData(29998));
        Assert.True(Tables.GetTemplateData(30000)?.GetBundle());
        Assert.Equal(["c", "a"], Tables.GetUIPreLoadingData(PreLoadType.Lobby)!.Select(row => row.GetPath()));
    }

    [Fact]
    public void The_highest_match_rule_wins_and_of_equals_the_last()
    {
        Files["block_match.csv"] = """
            index,priority,type,coordinate
            1,10,Horizontal,"{3,0}"
            2,20,Horizontal,"{4,0}"
            3,20,Horizontal,"{4,0}"
            4,30,Horizontal,"{5,0}"
            5,10,TShape,"{3,3}"
            """;
        Load();

        (int, int)? Rule(BlockMatchType type, params int[] counts) =>
            Tables.GetMatchData(type, counts) is { } rule ? (rule.index, rule.priority) : null;

        Assert.Equal((3, 20), Rule(BlockMatchType.Horizontal, 4, 1));
        Assert.Equal((4, 30), Rule(BlockMatchType.Horizontal, 5, 1));
        Assert.Equal((0, -1), Rule(BlockMatchType.Horizontal, 2, 1));
        Assert.Equal((0, -1), Rule(BlockMatchType.TShape, 4, 2));
        Assert.Null(Rule(BlockMatchType.Square, 2, 2));
        Assert.Null(Rule(BlockMatchType.Horizontal, 4));
    }

    [Fact]
    public void Blocks_are_found_by_colour_recipe_and_damage()
    {
        Files["block.csv"] = """
            index,type,color,baseID,matching,recipe,nearExplodeMatch
            1,Normal,Red,1,0,,None
            2,Normal,Red,2,0,,None
            3,Normal,None,3,0,,None
            10,Special,None,10,4,"{5,5,7}",None
            11,Special,None,11,4,"{0}",None
            12,Special,None,12,5,"{5}",None
            20,Obstacle,None,20,0,,Random
            21,Obstacle,None,20,0,,Random
            22,Obstacle,None,22,0,,None
            """;
        Load();

        Assert.Equal(1, Tables.GetBlockIndexByColor(BlockColor.Red));
        Assert.Equal(3, Tables.GetColorChanageBlockData()?.index);
        Assert.Equal([20, 21, 22], Tables.GetBlockIndexByType(BlockType.Obstacle));
        Assert.Equal(21, Tables.GetObstacleBlockDataByNearExplodeMatchColor(BlockColor.Random, 20)?.index);
        Assert.Null(Tables.GetObstacleBlockDataByNearExplodeMatchColor(BlockColor.None, 22));
        Assert.Equal(10, Tables.GetMatchBlockData(4, [5, 7, 5, 3])?.index);
        Assert.Equal(11, Tables.GetMatchBlockData(4, [5, 7, 3])?.index);
        Assert.Null(Tables.GetMatchBlockData(5, [7, 7]));
        Assert.Null(Tables.GetMatchBlockData(0, [5]));
    }

    [Fact]
    public void The_rules_of_the_puzzle_come_from_its_settings()
    {
        Assert.Equal([0, 1, 2, 5, 7], new[] { 0, 1, 12, 25, 40 }.Select(Tables.RainbowSpecialBlocksSwapingCount));

        Load("""
            1,contsDefeatsCntRange,4
            2,contsDefeatsCnt,3
            3,contsDefeatsBonusProb,"{8,30}"
            4,rainbowSpecialBlocksRatio,0.25
            5,rainbowSpecialBlocksCount,5
            6,complimentComboCounts,"{3,5,4,10}"
            7,complimentComboScores,"{1,2,3,4}"
            """);

        Assert.Equal([0, 8, 8, 16, 24, 30], new[] { 3, 4, 6, 7, 10, 13 }.Select(Tables.GetContsDefeatsBonusProb));
        Assert.Equal([0, 1, 1, 2, 3, 5], new[] { 0, 1, 2, 6, 10, 30 }.Select(Tables.RainbowSpecialBlocksSwapingCount));
        Assert.Equal(ComplimentType.Excellent, Tables.GetComplimentTypeByCount(4));
        Assert.Equal(ComplimentType.None, Tables.GetComplimentTypeByCount(2));
        Assert.Equal((3, 0), (Tables.GetComplimentTypeByScore(ComplimentType.Excellent), Tables.GetComplimentTypeByScore(ComplimentType.None)));
    }

    [Theory]
    [InlineData(50, 10030)]
    [InlineData(250, 10100)]
    [InlineData(300, 10150)]
    public void Stages_open_with_time(long now, short last)
    {
        Run.Set<TimeProvider>(new SetClock { Now = now });
        Files["stage_schedule.csv"] = "index,openStage,openTime\n1,10150,300\n2,10050,100\n3,10100,200\n";
        Load("1,mainStageRange,\"{10001,10030}\"");
        Assert.Equal(last, Tables.GetMaxStageIndex());
    }

    [Fact]
    public void Gacha_draws_by_weight()
    {
        Files["gacha.csv"] = "index,type,probability,itemId\n1,4,10,1\n2,4,0,2\n3,4,30,3\n4,5,0,1\n";
        Load();
        Run.Set(new RandomSource(1));
        var drawn = Enumerable.Range(0, 4000).CountBy(_ => Tables.GetRandomGacha(4)!.Value.itemId).ToDictionary();
        Assert.Equal([1, 3], drawn.Keys.Order());
        Assert.InRange(drawn[1], 850, 1150);
        Assert.Null(Tables.GetRandomGacha(5));
    }

    [Fact]
    public void Skill_targets_are_names_or_numbers()
    {
        Files["skill.csv"] = """
            index,targetSubType,targetValue
            1,BlockSubType,"{ Horizontal,Vertical,bomb}"
            2,BaseId,"{3010,x}"
            3,BlockMainType,
            """;
        Load();
        Assert.Equal([11, 12, 0], Tables.GetSkillWappingTable(1)!.Value.targetId!);
        Assert.Equal([3010, 0], Tables.GetSkillWappingTable(2)!.Value.targetId!);
        Assert.Null(Tables.GetSkillWappingTable(3)?.targetId);
    }

    [Fact]
    public void The_shop_shows_first_what_can_be_bought()
    {
        Files["shop.csv"] = """
            index,tab,onSale,limitCount,sort
            1,21,1,5,9
            2,21,1,5,9
            3,21,1,5,5
            4,21,1,1,99
            5,21,0,1,99
            """;
        Tables.PurchasesOf = offer => offer == 4 ? 1 : null;
        Load();
        Assert.Equal([1, 2, 3, 4], Tables.GetTabShopTableList(21).Select(row => row.index));
        Assert.Equal((null, null), (Tables.GetTabShopTable(21, 4), Tables.GetTabShopTable(21, -1)));
        Assert.Empty(Tables.GetTabShopTableList(22));

        var looked = new List<ShopType>();
        Tables.RefreshFreeBadge = looked.Add;
        Tables.SetShopBadgCheck(1);
        Tables.SetShopBadgCheck(99);
        Assert.Equal([ShopType.NORMAL], looked);
    }

    [Fact]
    public void A_themes_things_are_found_by_their_place()
    {
        Files["actor.csv"] = "index\n12002\n12001\n22001\n";
        Files["theme_ground.csv"] = "index,theme\n12,10000\n11,10000\n";
        Load();
        Assert.Equal((2, 0), (Tables.GetMaxActorCount(10000), Tables.GetMaxActorCount(30000)));
        Assert.Equal([11, 12, 0, 0], new[] { 0, 1, 2, -1 }.Select(place => Tables.GetGroundTable(10000, place).index));
        Assert.Equal((12001, 14003), (GameTableManager.GetActorIndex(10000, 1), GameTableManager.GetActorLevelCostIndex(10000, 3)));
    }

    [Theory]
    [InlineData(7, true, 30)]
    [InlineData(7, false, 1)]
    [InlineData(8, true, 1)]
    public void Only_a_known_boss_takes_more_damage(int boss, bool useSkill, int damage)
    {
        Files["raidBoss.csv"] = "index,bossId\n1,7\n";
        Files["raidBonus.csv"] = "index,bonusLv,bonusAtt\n2,30,50\n";
        Load();
        Assert.Equal(damage, Tables.GetRaidDamage(characterIndex: 1, characterLevel: 2, boss, stageIndex: 1, useSkill, out bool applyedBonus));
        Assert.False(applyedBonus);
    }

    [Fact]
    public void Quests_attendance_and_pass_are_grouped()
    {
        Files["quest.csv"] = "index,type,group\n1,Daily,1\n2,Daily,2\n3,Once,9\n4,Daily,3\n5,Daily,1\n";
        Files["attendance.csv"] = "index,attendanceNum,week,day\n5,1,1,1\n4,1,1,8\n6,1,2,14\n";
        Files["e_playpass.csv"] = "index,month,medalTotal\n2,1,10\n1,1,0\n3,1,30\n4,1,60\n5,2,5\n";
        Load();
        Assert.Equal([1, 3], Tables.CreateDataQuestList([2]).Select(quest => (int)quest.group));
        Assert.Equal(3, Tables.GetMissionGroupCount());
        Assert.Equal(4, Tables.mStartAttendaceIndex);
        Assert.Equal(5, Assert.Single(Tables.GetDicAttendanceWeek(1, 1)!).Value.index);
        Assert.Equal([7], Tables.GetDicAttendanceWeek(1, 2)!.Keys);
        Assert.Equal([1, 1, 2, 3, 4], new[] { 0, 9, 10, 59, 99 }.Select(medals => Tables.GetPlayPassLevel(1, medals)));
        Assert.Equal(0, Tables.GetPlayPassLevel(2, 4));
    }

    [Fact]
    public void Tutorials_run_at_the_start_before_they_run_at_the_end()
    {
        Files["tutorial.csv"] = "index,tutorialStart,tutorialEnd\n1,5,0\n2,0,9\n3,3,7\n4,0,0\n";
        Load();
        Assert.Equal([3, 1], Tables.GetStageStartTutorials().Select(row => row.index));
        Assert.Equal((2, 0, 0), (Tables.GetStageEndTutorial(9).index, Tables.GetStageEndTutorial(7).index, Tables.GetStageStartTutorial(9).index));
    }

    [Fact]
    public void Lookups_do_not_allocate()
    {
        Files["text_en.csv"] = "index,text\n5,five\n";
        Files["block.csv"] = "index\n7\n";
        Load();
        static void Look()
        {
            GameTableManager.GetText(5);
            GameTableManager.GetNullableData<BlockData>(7);
            GameTableManager.GetData<BlockData>(8, out _);
        }

        Look();
        Assert.Equal(0, Allocation.Of(() =>
        {
            for (int i = 0; i < 100; i++)
                Look();
        }));
    }
}
