using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Tables;

/// <summary>The game's real tables: every cell reads, and what they name exists.</summary>
public sealed class ContentTests : RunTest
{
    private static readonly Archive BuiltIn = Archive.Open(Content("resources")), Bundle = Archive.Open(Content("assetbundles/tables"));

    private readonly HashSet<string> read = [];
    private readonly List<string> faults = [];

    private static GameTableManager Tables => GameTableManager.Instance;

    public ContentTests()
    {
        Run.Of<TextAssets>().FromArchives = path => Read(Bundle, "assets/datas/" + path);
        Run.Of<TextAssets>().BuiltIn = path => Read(BuiltIn, Path.ChangeExtension(path, null));
    }

    private static string Content(string name) => Path.Combine(AppContext.BaseDirectory, "content", name);

    private static IEnumerable<ArchiveEntry> Files(Archive archive) =>
        archive.Entries.Where(static entry => entry.Kind == AssetKind.Text && entry.Path.Contains("tables/"));

    private byte[]? Read(Archive archive, string path)
    {
        if (archive.Find(path) is not { } entry) return null;
        read.Add(entry.Path);
        return archive.Read(entry);
    }

    private static IEnumerable<LanguageType> Languages => Enum.GetValues<LanguageType>().DistinctBy(LocailManager.Instance.TargetLanguageTypeToCountryCode);

    private static void Speak(LanguageType language) => LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);

    private static void Load()
    {
        foreach (object? _ in Tables.LoadResourcesTables()) { }
        foreach (object? _ in Tables.LoadBundleTables()) { }
    }

    [Fact]
    public void Every_file_loads_without_a_complaint()
    {
        foreach (var language in Languages)
        {
            Speak(language);
            Load();
        }
        Assert.Empty(Log.Entries);
        Assert.Equal(Files(BuiltIn).Concat(Files(Bundle)).Select(static file => file.Path).Order(), read.Order());
    }

    [Fact]
    public void Every_column_is_a_field_and_every_key_is_unique()
    {
        var records = typeof(GameTableManager).Assembly.GetTypes().Where(type => type.Namespace == typeof(GameTableManager).Namespace)
            .Select(type => string.Join(',', type.GetFields().Select(field => field.Name).Order())).ToHashSet();
        foreach (var archive in (Archive[])[BuiltIn, Bundle])
            foreach (var file in Files(archive))
            {
                string[] lines = Encoding.UTF8.GetString(archive.Read(file)).TrimStart('\ufeff').ReplaceLineEndings("\n").TrimEnd().Split('\n');
                Check(records.Contains(string.Join(',', lines[0].Split(',').Order())), $"{file.Path}: no record has these columns");
                foreach (var (key, count) in lines.Skip(1).CountBy(line => line.Split(',')[0])) Check(count == 1, $"{file.Path}: key {key} stands twice");
            }
        Assert.Empty(faults);
    }

    [Fact]
    public void Texts_of_all_languages_hold_the_same_ids_and_placeholders()
    {
        Speak(LanguageType.English);
        Load();
        var english = Texts();
        foreach (var language in Languages)
        {
            Speak(language);
            Tables.LoadReourceLocailTable();
            Load();
            var texts = Texts();
            foreach (int id in english.Keys.Except(texts.Keys)) Check(false, $"{language}: text {id} is missing");
            foreach (int id in texts.Keys.Except(english.Keys)) Check(false, $"{language}: text {id} is not in English");
            foreach (var (id, text) in texts.IntersectBy(english.Keys, row => row.Key))
            {
                Check(text.Length > 0, $"{language}: text {id} is empty");
                for (int i = 0; i < 6; i++) Check(text.Contains($"{{{i}}}") == english[id].Contains($"{{{i}}}"), $"{language}: text {id} and {{{i}}}");
            }
        }
        Assert.Empty(faults);
    }

    private static SortedDictionary<int, string> Texts() => new(Rows<TextTable>().Select(row => (row.index, row.text))
        .Concat(Rows<ResourceTextTable>().Select(row => (row.index, row.text))).ToDictionary());

    [Fact]
    public void What_tables_name_exists()
    {
        Load();
        var system = Tables.SystemConf!;
        var contents = Tables.ContentsConf!;
        var account = Tables.AccountConf!;

        Named<ItemTable>("config_account", [.. account.itemIdInit!, account.avatarInit]);
        Named<AvatarTable>("config_account", account.avatarInit);
        Named<WorldTable>("config_account", [.. account.themeInit!, account.themeBasicEntry]);
        Named<WorldNaviTable>("config_account", account.naviInit!);
        Named<ActorTable>("config_account", account.actorInit!);
        Named<BlockData>("config_BE", [.. system.rainbowSpecialBlocksMatchs!, .. system.awardSpecialBlocks!]);
        Named<NormalStageTable>("config_BE", system.mainStageRange!);
        Check(system.mainStageRange is [int first, int last] && system.maxStageLv == last - first + 1, "config_BE: maxStageLv is the number of stages");
        Named<BlockData>("config_FE", contents.adBoostSpecialBlock!);
        Named<ItemTable>("config_FE", [.. contents.stagereadyitem!, .. contents.ingamestageitem!, contents.heartUnlimit, contents.adRemove,
            contents.attendanceId, contents.playpassTicket, contents.animalCure, contents.animalFood, contents.accountLinkReward![0],
            contents.nameChangeCost![0], contents.teamMakeCost![0], contents.teamNameChangeCost![0]]);
        Named<ShopTable>("config_FE", contents.freeGold, contents.beginnerPackageIndex, contents.adremovePackageIndex, contents.attendanceId);
        Text("config_FE", contents.challengeTitleString);

        foreach (var row in Rows<ItemTable>())
        {
            Text("item", row.name, row.desc);
            Named<ItemTable>("item", row.baseId);
            if (row.package > 0) Named<PackageTable>("item", row.index);
            Check(row.limitType != 1 || row.limitTime > 0, $"item {row.index}: a timed item needs a time");
        }
        foreach (var row in Rows<AvatarTable>()) Named<ItemTable>("avatar", row.index);
        foreach (var row in Rows<GachaTable>()) Named<ItemTable>("gacha", row.itemId);
        foreach (var row in Rows<PackageTable>())
        {
            Named<ItemTable>("package", row.content!);
            Check(row.content!.Length == row.count!.Length, $"package {row.index}: as many counts as items");
        }
        foreach (var row in Rows<ShopTable>())
        {
            Named<ItemTable>("shop", row.itemId, row.itemIndex, row.moneyType);
            Check(row.limitCount > 0, $"shop {row.index}: nobody can buy it");
        }
        foreach (var row in Rows<SkillTable>()) Named<ItemTable>("skill", row.index);
        foreach (var row in Rows<SkillDirectingGroupTable>()) Named<SkillDirectingTable>("skill_directinggroup", row.directingGroup!);

        foreach (var row in Rows<BlockData>())
        {
            Text("block", row.name);
            Named<BlockData>("block", [row.baseID, row.refID, row.cloneBlockID, .. row.recipe ?? []]);
            Named<BlockExplodeRangeData>("block", row.explodeRange);
            Named<EffectTable>("block", [row.genFX, row.destroyFX, row.attackFX, .. row.damageFX ?? [], .. row.explodeFX ?? [], .. row.transitionFX ?? []]);
        }
        var rules = Enum.GetValues<BlockMatchType>().SelectMany(type => Tables.GetBlockMatchDatas(type) ?? []).ToList();
        foreach (var rule in rules) Named<SoundData>("block_match", rule.sound);
        foreach (var row in Rows<BlockData>())
            Check(row.matching == 0 || rules.Exists(rule => rule.index == row.matching), $"block {row.index}: no match rule {row.matching}");
        foreach (var row in Rows<BlockMixhintData>()) Named<BlockData>("block_mix_hint", row.mixA, row.mixB);

        foreach (var row in Rows<StageMapTable>()) Check(row.mapId is { Length: > 0 }, $"stage {row.index}: no level");
        foreach (var row in Rows<NormalStageTable>().Concat<StageTableBase>(Rows<SpecialStageTable>()))
        {
            Named<StageMapTable>("stage", row.stage);
            Named<SoundData>("stage", row.bgmSound!);
            Named<ItemTable>("stage", row.rewardId);
            Check(row.starScore is [> 0, _, _] stars && stars[0] < stars[1] && stars[1] < stars[2], $"stage {row.index}: three rising star scores");
            Check(row.limitValue is > 0 and < 100, $"stage {row.index}: a limit of one or two digits");
        }
        foreach (var row in Rows<ChallengeSchedule>()) Named<SpecialStageTable>("special_schedule", row.specialStage!);
        foreach (var row in Rows<StageScheduleTable>()) Named<NormalStageTable>("stage_schedule", row.openStage);
        foreach (var row in Rows<ChallengeRankingRward>()) Named<ItemTable>("stage_special_reward", row.rewardId);

        foreach (var row in Rows<QuestTable>())
        {
            Text("quest", row.name);
            Named<ItemTable>("quest", row.rewardId);
            Named<QuestTable>("quest", row.next);
        }
        foreach (var row in Rows<QuestTable>().Concat(Rows<QuestBaseTable>()))
        {
            Text("quest", row.desc);
            if (row.targetType == 2) Named<BlockData>("quest", row.target);
            if (row.targetType == 3) Named<ItemTable>("quest", row.target);
        }
        foreach (var row in Rows<ReturnGiftTable>()) Named<ItemTable>("return_gift", row.giftId);
        foreach (var row in Rows<AttendanceTable>())
        {
            Named<ItemTable>("attendance", row.rewardId);
            Named<AttendanceTable>("attendance", row.next);
        }
        foreach (var row in Rows<PlayPassTable>()) Named<ItemTable>("e_playpass", row.rewardId, row.rewardId2);

        foreach (var row in Rows<WorldTable>())
        {
            Text("theme", row.name);
            Named<WorldTable>("theme", row.themeLimit);
            Named<WorldNaviTable>("theme", row.naviStartId);
            Named<SoundData>("theme", row.sound);
            Check(Tables.GetWorldNaviList(row.index)[^1].type == (int)NaviType.COMPLETE, $"theme {row.index}: its steps never end");
        }
        foreach (var row in Rows<WorldGroundTable>()) Named<WorldTable>("theme_ground", row.theme);
        foreach (var row in Rows<WorldDecoTable>())
        {
            Named<WorldTable>("theme_deco", row.theme);
            Group("theme_deco", row.gachaType);
        }
        foreach (var row in Rows<WorldNaviTable>())
        {
            Named<WorldTable>("theme_navi", row.theme);
            Named<NormalStageTable>("theme_navi", row.stageRequire);
            if (row.type == (int)NaviType.LAND_BUY) Named<WorldGroundTable>("theme_navi", row.objectId);
            if (row.type == (int)NaviType.DECO_BUY) Named<WorldDecoTable>("theme_navi", row.objectId);
            if (row.type == (int)NaviType.ACTOR_BUY) Named<ActorTable>("theme_navi", row.objectId);
        }
        foreach (var row in Rows<ActorTable>())
        {
            Text("actor", row.name);
            Named<WorldTable>("actor", GameTableManager.GetActorThemeID(row.index));
            Named<ActorModelsTable>("actor", row.actorModels);
            Named<ActorTimeLineTable>("actor", row.specialSet!);
        }
        Named<ActorStatusUpdateTable>("actor_state", 1);

        foreach (var row in Rows<StoryTable>())
        {
            Text("story", row.script);
            Named<SoundData>("story", row.sound);
        }
        foreach (var row in Rows<TutorialTable>()) Named<TutorialStepTable>("tutorial", row.step!);
        foreach (var row in Rows<TutorialStoryTable>()) Text("tutorialStory", row.stringArray!);
        foreach (var row in Rows<TutorialPageTable>()) Text("tutorialPage", row.desc);

        Named<ItemTable>("events", [
            .. Rows<EventRunTable>().Select(row => row.rewardId), .. Rows<EventBingoRewardTable>().Select(row => row.rewardId),
            .. Rows<EventWakeTable>().Select(row => row.rewardId), .. Rows<EventRouletteTable>().Select(row => row.rewardId),
            .. Rows<EventMarble>().Select(row => row.rewardId), .. Rows<EventMarbleBoard>().Select(row => row.itemId),
            .. Rows<EventFortuneTable>().SelectMany(row => row.rewardId!), .. Rows<EventCapsuleTable>().Select(row => row.rewardId),
            .. Rows<EventFloristTable>().Select(row => row.itemId), .. Rows<EventNightShiftTable>().Select(row => row.rewardId),
            .. Rows<EventNightShiftQuestTable>().SelectMany(row => row.rewardId!), .. Rows<EventWaffleTable>().Select(row => row.rewardId)]);
        Named<BlockData>("events", [
            .. Rows<EventBoosterTable>().SelectMany(row => row.bomb!), .. Rows<EventTreasureTable>().Select(row => row.index),
            .. Rows<EventNightShiftQuestTable>().SelectMany(row => row.target!)]);
        Named<QuestBaseTable>("e_bingo_reward", [.. Rows<EventBingoRewardTable>().SelectMany(row => row.questList ?? [])]);
        Named<EffectTable>("e_block_collect", [.. Rows<EventBlockCollectTable>().Select(row => row.eventFx)]);
        foreach (var row in Rows<EventTreasureTable>()) Text("e_treasure", row.text);
        Group("events", [contents.eTreasureGacha, .. Rows<EventFortuneTable>().Select(row => row.gachaType),
            .. Rows<EventMagicpotTable>().Select(row => row.index), .. Rows<EventWaffleGachaTable>().Select(row => row.index)]);

        foreach (var row in Rows<RaidBossTable>()) Text("raidBoss", [row.name, .. row.dialogue!]);
        Named<ItemTable>("raids", [.. Rows<RaidRewardTable>().Select(row => row.rewardId), .. Rows<RaidRankingRewardTable>().Select(row => row.rewardId)]);
        foreach (var row in Rows<EffectTable>()) Named<SoundData>("effect", row.fxSound);
        using var soundArchive = Archive.Open(Content("assetbundles/sounds"));
        var sounds = BuiltIn.Entries.Concat(soundArchive.Entries).Where(static entry => entry.Kind == AssetKind.Sound)
            .Select(static entry => entry.Name).ToHashSet();
        foreach (var row in Rows<SoundData>().Cast<SoundInfoData>().Concat(Rows<ResourceSoundData>().Cast<SoundInfoData>()))
        {
            Check(sounds.Contains(Path.GetFileNameWithoutExtension(row.Name)), $"sound {row.Index}: no {row.Name}");
            Check(row.PlayCount > 0, $"sound {row.Index}: it never plays");
        }
        Assert.Empty(faults);
    }

    private static IEnumerable<T> Rows<T>() => Tables.FindTable<T>()!;

    /// <summary>Each id but 0 must have its row.</summary>
    private void Named<T>(string table, params int[] ids)
    {
        foreach (int id in ids) Check(id == 0 || Tables.ContainsKey<T>(id), $"{table} names {typeof(T).Name} {id}");
    }

    private void Text(string table, params int[] ids)
    {
        foreach (int id in ids) Check(id == 0 || GameTableManager.GetText(id).Length > 0, $"{table} names text {id}");
    }

    private void Group(string table, params int[] groups)
    {
        foreach (int group in groups) Check(Tables.GetGachaGroup(group) is not null, $"{table} names gacha group {group}");
    }

    private void Check(bool holds, string fault)
    {
        if (!holds) faults.Add(fault);
    }
}
