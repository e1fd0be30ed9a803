using Brambello.Game.Assets.Media;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class ConfigurationReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        var system = Tables.SystemConf!;
        var contents = Tables.ContentsConf!;
        var account = Tables.AccountConf!;

        Named<ItemTable>("config_account", [.. account.itemIdInit!, account.avatarInit]);
        Named<AvatarTable>("config_account", account.avatarInit);
        Named<WorldTable>("config_account", [.. account.themeInit!, account.themeBasicEntry]);
        Named<WorldNaviTable>("config_account", account.naviInit!);
        Named<ActorTable>("config_account", account.actorInit ?? []);

        Named<BlockData>("config_BE", [.. system.rainbowSpecialBlocksMatchs!, .. system.awardSpecialBlocks!]);
        Named<NormalStageTable>("config_BE", system.mainStageRange!);
        Check(system.mainStageRange is [int first, int last] && system.maxStageLv == last - first + 1, "config_BE: maxStageLv is the number of stages");

        Named<BlockData>("config_FE", contents.adBoostSpecialBlock!);
        Named<ItemTable>("config_FE", [.. contents.stagereadyitem!, .. contents.ingamestageitem!, contents.heartUnlimit, contents.adRemove,
            contents.attendanceId, contents.playpassTicket, contents.animalCure, contents.animalFood, contents.accountLinkReward![0],
            contents.nameChangeCost![0], contents.teamMakeCost![0], contents.teamNameChangeCost![0]]);
        Named<ShopTable>("config_FE", contents.freeGold, contents.beginnerPackageIndex, contents.adremovePackageIndex, contents.attendanceId);
        Text("config_FE", contents.challengeTitleString);
        Check(contents.teamStart <= contents.noticeLobbyOpen + 1, "config_FE: the guild's button is shown before guilds are open");

        Assert.Empty(Faults);
    }

    /// <summary>Tests that play put numbers of their own in the place of these.</summary>
    [Fact]
    public void A_new_player_can_begin_and_go_on()
    {
        Load();
        var contents = Tables.ContentsConf!;
        var account = Tables.AccountConf!;

        Check(account.heartInit > 0, "config_account: a new player has no heart for the first stage");
        Check(account.itemIdInit!.Length == account.itemCountInit!.Length, "config_account: itemIdInit and itemCountInit differ in length");
        Check(account.itemIdInit.Contains(contents.stagereadyitem![0]), $"config_account: a tutorial needs item {contents.stagereadyitem[0]}");
        Check(contents.heartRegen > 0, "config_FE: hearts never come back");
        Check(contents.nameChangeCost![1] > 0, "config_FE: another name costs nothing");
        Rises("eRouletteRequire", contents.eRouletteRequire!);
        Rises("eMarbleRequire", contents.eMarbleRequire!);
        Rises("eCapsuleRequire", contents.eCapsuleRequire!);

        Assert.Empty(Faults);

        void Rises(string name, int[] steps) =>
            Check(steps is [> 0, _, _] && steps[0] < steps[1] && steps[1] < steps[2], $"config_FE: {name} needs three numbers, each larger than the last");
    }

    [Theory]
    [InlineData(LanguageType.Korean)]
    [InlineData(LanguageType.English)]
    [InlineData(LanguageType.Spanish)]
    [InlineData(LanguageType.ChineseTraditional)]
    [InlineData(LanguageType.ChineseSimplified)]
    [InlineData(LanguageType.Portuguese)]
    public void Each_language_has_the_subtitle_folder_of_its_name(LanguageType language)
    {
        LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);
        Assert.Equal($"{language}/film", SmiLoader.GetPath("film", isBundle: false), ignoreCase: true);
    }
}
