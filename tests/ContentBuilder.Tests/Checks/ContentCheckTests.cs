using Brambello.ContentBuilder.Checks;
using Brambello.ContentBuilder.Packing;
using Brambello.Game.Core.Language;

namespace Brambello.ContentBuilder.Tests.Checks;

/// <summary>One mistake at a time in a small content of its own.</summary>
public sealed class ContentCheckTests : IDisposable
{
    private const string Toast = "templates/system/ui/UIWindowToast.xml", Windows = "tables/system/uitemplate.csv";
    private const string WindowColumns = "index,bundle,preloadstate,path\n";

    private readonly string root = Directory.CreateTempSubdirectory("content").FullName;

    private static string PageWithoutGerman =>
        "Help\n" + string.Concat(LocailManager.CountryCodes.Except(["en", "de"]).Select(static language => $"[{language}]\nHelp\n"));

    public ContentCheckTests()
    {
        Write("package.json", """{ "version": "1" }""");
        Write("package-lock.json", "{}");
        Write("texts/a.csv", "id,en\n5,five\n");
        Write(Windows, WindowColumns + "10002,0,0,ui/UIWindowToast.prefab\n");
        Write(Toast, """<window class="UIWindowToast"><label text="5"/><use template="part"/></window>""");
        Write("templates/ui/part.xml", """<group click="Close"/>""");
    }

    [Fact]
    public void A_part_may_call_on_the_window_that_uses_it() => Assert.Empty(Pack());

    [Fact]
    public void An_animator_may_be_written_before_its_code()
    {
        Write("templates/ui/a.xml", "<animator><state name='a' on='Banana'/></animator>");
        Assert.Empty(Pack());
    }

    [Fact]
    public void A_rank_in_a_list_may_be_below_0()
    {
        Write("tables/quest.csv", "index,sortTop\n1,-1\n");
        Assert.Empty(Pack());
    }

    [Theory]
    [InlineData("index\n10001\n", 3)]
    [InlineData("index\n10001\n10002\n", null)]
    public void A_step_of_a_theme_needs_a_stage_to_follow(string stages, int? line)
    {
        const string disc = """size="60" body="slab"><disc fill="#00ff00"/></picture>""";
        Write("art/models/isle.xml", $"""
            <atlas><picture name="ground_lawn" {disc}<picture name="shore_disc" {disc}<picture name="toy_hut" {disc}</atlas>
            """);
        Write("art/images/map/item_gold.xml", """<texture><picture name="item_gold" size="9"/></texture>""");
        Write("tables/item.csv", "index,icon\n10,item_gold\n");
        Write("tables/gacha.csv", "index,type,probability,itemId,count\n1,1,10,10,1\n");
        Write("tables/stage_normal.csv", stages);
        Write("themes/isle.xml", """
            <theme id="310000" price="0" sound="1">
              <ground name="lawn" stage="10000" outline="disc" at="0,0,0" scale="20">
              <step name="hut" stage="10001" gacha="1"><model image="toy_hut"/></step></ground>
            </theme>
            """);
        Assert.Equal(line, Pack().FirstOrDefault(static problem => problem.Message.Contains("No stage follows"))?.Line);
    }

    [Fact]
    public void A_mistake_in_a_style_is_told_there()
    {
        Write("templates/ui/part.xml", "<group style='large' click='Close'/>");
        A_mistake_is_told_with_its_place_and_is_not_packed("templates/system/styles.xml", "<styles>\n<style name='large' scale='2x'/></styles>", 2, "2x");
    }

    [Fact]
    public void What_no_object_offers_is_told_in_the_animator_that_calls_it()
    {
        Write("templates/ui/part.xml", "<group click='Close' animator='a'/>");
        A_mistake_is_told_with_its_place_and_is_not_packed("templates/ui/a.xml",
            "<animator name='a'><state name='Bananas'/>\n<state name='b' seconds='1' end='Banana'/></animator>", 2, "Banana");
    }

    [Theory]
    [InlineData("tables/shake.csv", "index,strength\n1,2\n2,banana\n", 3, "banana")]
    [InlineData("tables/item.csv", "index,icon\n5,heart\nsix,gem\n", 3, "six is no whole number")]
    [InlineData("tables/gacha.csv", "index,type,probability,itemId,count\n3,1,50,6,1\n", 2, "no item 6")]
    [InlineData("tables/block.csv", "index,resource,icon\n5,part,\n7,block_none,\n", 3, "no template block_none")]
    [InlineData("tables/block.csv", "index,icon\n5,\n6,banana\n", 3, "no picture banana")]
    [InlineData("tables/block.csv", "index,scoreColor\n5,#FFFFFF\n6,white\n", 3, "white is no colour")]
    [InlineData("tables/quest.csv", "index,require\n1,3\n2,-3\n", 3, "below 0")]
    [InlineData("tables/quest.csv", "index,banana\n1,3\n", 1, "no column banana")]
    [InlineData("tables/quest.csv", "index,require\n1,3\n2,\n", 3, "require is empty")]
    [InlineData("tables/config_FE.csv", "index,keyword,value\n7,heartMax,banana\n", 2, "banana")]
    [InlineData("tables/config_FE.csv", "index,keyword,value\n7,heartMx,5\n", 2, "no setting heartMx")]
    [InlineData("tables/widget_switch.csv", "index,templateName\n1,UIWindowShop\n2,UIWindowShp\n", 3, "no window UIWindowShp")]
    [InlineData("settings/game_conf.json", "{\n\"mFrameRate\": 30,\n\"mBanana\": 1 }", 3, "mBanana")]
    [InlineData("settings/puzzle_conf.json", "{\n\"mEaseInBlockDragMovementCurve\": \"banana\" }", 2, "no curve")]
    [InlineData("tables/shop.csv", "index,moneyType\n1,6\n2,9\n", 3, "real money")]
    [InlineData("tables/e_marble_board.csv", "index,cellType,parameter\n1001,START,0\n1002,FORWARD,2\n1003,DICE,1\n1004,BACK,-2\n", 3, "in a circle")]
    [InlineData(Toast, "<window class='UIWindowToast'>\n<label text='6'/><use template='part'/></window>", 2, "no text 6")]
    [InlineData("templates/ui/part.xml", "<group>\n\n<sprite image='banana'/></group>", 3, "no picture \"banana\"")]
    [InlineData("templates/ui/part.xml", "<group>\n<group click='OnBanana'/></group>", 2, "OnBanana")]
    [InlineData("templates/ui/part.xml", "<group>\n<group style='banana'/></group>", 2, "no style")]
    [InlineData("templates/ui/part.xml", "<group>\n<lable text='5'/></group>", 2, "no element")]
    [InlineData("templates/ui/part.xml", "<group>\n<group name='mBanana'/></group>", 2, "mBanana")]
    [InlineData("templates/ui/part.xml", "<group>\n<button sound='7'/></group>", 2, "no sound 7")]
    [InlineData("art/a.xml", "<atlas>\n<picture name='dot' size='0'/></atlas>", 2, "size")]
    [InlineData("art/a.xml", "<atlas><picture name='dot' size='9'/>\n<picture name='dot' size='9'/></atlas>", 2, "dot")]
    [InlineData("templates/ui/many.xml",
        "<templates>\n<group name='a'><group/></group> <!-- b -->\n<group name='b'\n at='0,0'><sprite image='banana'/></group></templates>", 4, "no picture")]
    [InlineData("templates/ui/a.xml",
        "<animator><state name='a'/>\n<state name='b' seconds='1' then='a'><part target='lid' active='false'/></state></animator>", 2, "lid")]
    [InlineData(Windows, WindowColumns + "10002,0,0,ui/Banana.prefab\n", 2, "no built-in template")]
    [InlineData(Windows, WindowColumns + "10999,0,0,ui/UIWindowToast.prefab\n", 2, "no class for 10999")]
    [InlineData(Windows, WindowColumns + "10001,0,0,ui/UIWindowToast.prefab\n", 2, "UIWindowDialogCommon")]
    public void A_mistake_is_told_with_its_place_and_is_not_packed(string file, string text, int line, string message)
    {
        Write(file, text);

        var problem = Assert.Single(Pack());
        Assert.Equal((Path.GetFullPath(file, root), line), (Path.GetFullPath(problem.File), problem.Line));
        Assert.Contains(message, problem.Message);
        Assert.False(File.Exists(Path.Combine(root, "out", Output.BuiltInFile)));
    }

    [Theory]
    [InlineData("server/coupons.csv", "index,keyword,itemId,count\n1,HI,{6},{1}\n2,HO,{7},{1}\n", 3, "no item 7")]
    [InlineData("server/banners.csv", "id,bannerKr,bannerJp,bannerEn\n4,a.png,a.png,a.png\n", 2, "no picture a.png")]
    [InlineData("texts/b.csv", "id,en\n6,/pages/help\n7,See [url=/pages/none]this[/url]\n", 3, "no page /pages/none")]
    [InlineData("server/events.csv", "index,week,kind\n1,0,RUN\n2,3,RUN\n", 3, "needs a free week")]
    [InlineData("server/events.csv", "index,week,kind,param1\n1,0,WAFFLE,9\n", 2, "no row of e_block_collect.csv")]
    public void What_the_server_lacks_is_told(string file, string text, int line, string message)
    {
        Write("tables/item.csv", "index\n6\n");
        Write("server/config.csv", "index,keyword,value\n1,presentItem,6\n");
        foreach (string table in (string[])["coupons", "events", "computer_guilds", "computer_players", "computer_lines"])
            Write($"server/{table}.csv", "index\n");
        Write("server/banners.csv", "id\n");
        Write("server/pages/help.txt", PageWithoutGerman + "[de]\nHilfe");
        A_mistake_is_told_with_its_place_and_is_not_packed(file, text, line, message);
    }

    [Fact]
    public void A_level_that_the_game_cannot_read_is_told_with_its_stage()
    {
        Write("tables/stage.csv", "index,mapId\n10007,{71}\n");
        var problem = Assert.Single(Pack());
        Assert.Equal(Path.Combine(root, "stages/007.txt"), problem.File);
        Assert.Contains("71.json", problem.Message);
    }

    [Fact]
    public void A_page_that_lacks_a_language_is_told() =>
        What_the_server_lacks_is_told("server/pages/help.txt", PageWithoutGerman, line: 1, "missing in de");

    [Fact]
    public void A_letter_is_told_only_in_the_language_whose_font_lacks_it()
    {
        string package = Path.Combine("node_modules", "@expo-google-fonts");
        foreach (string font in (string[])["baloo-2/700Bold/Baloo2_700Bold.ttf", "jua/400Regular/Jua_400Regular.ttf"])
        {
            string copy = Path.Combine(root, package, font);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(RealContent.Folder, package, font), copy);
        }

        Write("fonts/fonts.txt", """
            latin.ttf @expo-google-fonts/baloo-2/700Bold/Baloo2_700Bold.ttf
            korean.ttf @expo-google-fonts/jua/400Regular/Jua_400Regular.ttf
            """);
        Write("tables/font.csv", "index,text,font_num,font_label,font\n1,kr,korean.ttf,korean.ttf,korean.ttf\n3,en,latin.ttf,latin.ttf,latin.ttf\n");
        A_mistake_is_told_with_its_place_and_is_not_packed("texts/b.csv", "id,en,kr\n6,six,여섯\n7,칠,칠\n", line: 3, "latin.ttf lacks: 칠");
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    private IReadOnlyList<Problem> Pack()
    {
        var problems = new Problems();
        new ContentPacker(Path.Combine(root, "out"), "1") { Check = new ContentCheck(root).Check }.Pack(new Content(root).Jobs(), problems);
        return problems.Sorted();
    }

    private void Write(string path, string text)
    {
        string file = Path.Combine(root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
