using System.Text.Json;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Tests;

public sealed class ContentPackerTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("content").FullName;

    public ContentPackerTests()
    {
        Write("package.json", """{ "version": "1.2.3" }""");
        Write("package-lock.json", "{}");
        Write("tables/Stage.csv", "index\n1\n");
        Write("tables/system/sound.csv", "index\n2\n");
        Write("templates/ui/templates/Shop.xml", "<window/>");
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void Each_file_goes_where_the_game_looks_for_it()
    {
        Pack("out");

        Assert.Equal("index\n1\n", Load("assetbundles/tables", "Assets/Datas/tables/stage.csv", AssetKind.Text));
        Assert.Equal("index\n2\n", Load("resources", "tables/sound", AssetKind.Text));
        Assert.Equal("<window/>", Load("assetbundles/uitemplates", "assets/datas/ui/templates/shop.prefab", AssetKind.Template));
    }

    [Fact]
    public void The_manifest_lists_the_archives_as_they_are()
    {
        Pack("out");

        using var manifest = JsonDocument.Parse(File.ReadAllText(At("out/assetbundles/version.txt")));
        Assert.Equal("1.2.3", manifest.RootElement.GetProperty("mBundleVersion").GetString());
        var entries = manifest.RootElement.GetProperty("mBuildHash").EnumerateArray().ToList();
        Assert.Equal(["tables", "uitemplates"], entries.Select(entry => entry.GetProperty("name").GetString()));
        foreach (var entry in entries)
        {
            using var file = File.OpenRead(At("out/assetbundles/" + entry.GetProperty("name").GetString()));
            Assert.Equal(file.Length, entry.GetProperty("size").GetInt64());
            Assert.Equal(ContentHash.Of(file), entry.GetProperty("hashCode").GetString());
        }

        Assert.Equal("""{"mBundleVersion":"1.2.3","mBundleCount":0,"mBundleVolume":0,"mDownloadUrl":"","mBuildHash":[]}""",
            File.ReadAllText(At("out/videoclips/version.txt")));
    }

    [Fact]
    public void The_same_content_makes_the_same_bytes()
    {
        Pack("one");
        Pack("two");

        var files = Directory.GetFiles(At("one"), "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(At("one"), file)).ToList();
        Assert.Contains("resources", files);
        Assert.All(files, file => Assert.Equal(File.ReadAllBytes(At("one/" + file)), File.ReadAllBytes(At("two/" + file))));
    }

    [Fact]
    public void Only_what_changed_is_made_again()
    {
        Assert.Equal(3, Pack("out"));
        Assert.Equal(0, Pack("out"));

        Write("tables/Stage.csv", "index\n7\n");
        Assert.Equal(1, Pack("out"));
        Assert.Equal("index\n7\n", Load("assetbundles/tables", "assets/datas/tables/stage.csv", AssetKind.Text));

        File.Delete(At("out/resources"));
        File.Delete(At("templates/ui/templates/Shop.xml"));
        Assert.Equal(0, Pack("out"));
        Assert.True(File.Exists(At("out/resources")));
        Assert.False(File.Exists(At("out/assetbundles/uitemplates")));
    }

    [Fact]
    public void Every_atlas_follows_the_shared_descriptions()
    {
        Write("art/ui.xml", """<atlas><picture name="dot" size="4"/></atlas>""");
        Write("art/board.xml", """<atlas><picture name="tile" size="4"/></atlas>""");
        Write("art/shared/colors.xml", "<colors/>");
        Assert.Equal(5, Pack("out"));

        Write("art/shared/colors.xml", """<colors><color name="sky" value="#3388ff"/></colors>""");
        Assert.Equal(2, Pack("out"));
        using var resources = Archive.Open(At("out/resources"));
        Assert.Equal("dot", Assert.Single(AtlasFile.Read("ui", () => resources.OpenRead(resources.Find("ui", AssetKind.Atlas)!)).Sprites).Name);
    }

    [Fact]
    public void Every_mistake_is_told_with_its_line_and_the_old_content_stays()
    {
        Pack("out");
        Write("tables/Stage.csv", "index\n9\n");
        Write("templates/a.xml", "<window>\n<label>\n</window>");
        Write("settings/game_conf.json", "{\n\"a\": 1,\n\"b\": x\n}");
        Write("fonts/fonts.txt", "# a comment\n\nround.ttf missing/Round.ttf\nround.ttf");

        for (int run = 0; run < 2; run++)
        {
            var problems = new Problems();
            Pack("out", problems);
            Assert.Equal(
                [("fonts.txt", 3), ("fonts.txt", 4), ("game_conf.json", 3), ("a.xml", 3)],
                problems.Sorted().Select(problem => (Path.GetFileName(problem.File), problem.Line)));
        }

        Assert.Equal("index\n1\n", Load("assetbundles/tables", "assets/datas/tables/stage.csv", AssetKind.Text));
    }

    [Fact]
    public void Two_sources_of_one_file_are_a_mistake()
    {
        Write("templates/ui/templates.xml", """<templates><window name="Shop"/></templates>""");
        var problems = new Problems();
        Pack("out", problems);
        Assert.Contains(problems.Sorted(), problem => problem.Message.Contains("assets/datas/ui/templates/shop.prefab"));
    }

    [Fact]
    public void Names_that_the_game_searches_by_are_unique()
    {
        Write("templates/effects/Shop.xml", "<effect/>");
        Write("art/board.xml", """<atlas><picture name="dot" size="4"/></atlas>""");
        Write("art/ui.xml", """<atlas><picture name="dot" size="4"/></atlas>""");
        var problems = new Problems();
        Pack("out", problems);
        Assert.Equal(["Sprite dot exists already in board.xml", "Template Shop exists already in Shop.xml"], problems.Sorted()
            .Select(problem => problem.Message));
    }

    [Fact]
    public void Texts_of_all_features_meet_in_the_tables_and_English_stands_in_for_what_is_missing()
    {
        Write("texts/shop.csv", "id,en,kr\n7,\"Well, buy\",사기\n100000001,Yes,네\n");
        Write("texts/mail.csv", "id,en\n3,Mail\n");
        Pack("out");

        Assert.Equal("index,text\n3,Mail\n7,사기\n", Load("assetbundles/tables", "assets/datas/tables/text_kr.csv", AssetKind.Text));
        Assert.Equal("index,text\n3,Mail\n7,\"Well, buy\"\n", Load("assetbundles/tables", "assets/datas/tables/text_de.csv", AssetKind.Text));
        Assert.Equal("index,text\n100000001,네\n", Load("resources", "tables/text_system_kr", AssetKind.Text));
    }

    [Theory]
    [InlineData("texts/shop.csv", "id,en\n4,Shop\n3,Again\n", 3, "text 3 stands in mail.csv, line 2")]
    [InlineData("texts/shop.csv", "id,en\n4,Well, buy\n", 2, "3 cells for 2 columns")]
    [InlineData("texts/shop.csv", "id,en,kr\n4,,사기\n", 2, "English")]
    [InlineData("texts/shop.csv", "id,en,de\n4,Shop,\n", 2, "missing in de")]
    [InlineData("texts/shop.csv", "id,en,de\n4,{0} left,noch {1}\n", 2, "other placeholders in de")]
    [InlineData("texts/shop.csv", "id,en,ko\n", 1, "the columns are")]
    [InlineData("tables/shake.csv", "index\n1\n2\n1\n", 4, "index 1 stands in line 2")]
    [InlineData("tables/config_FE.csv", "index,keyword,value\n1,heartMax,5\n2,heartMax,6\n", 3, "keyword heartMax stands in line 2")]
    public void A_wrong_row_is_refused(string file, string text, int line, string message)
    {
        Write("texts/mail.csv", "id,en\n3,Mail\n");
        Write(file, text);
        var problems = new Problems();
        Pack("out", problems);

        var problem = Assert.Single(problems.Sorted());
        Assert.Equal((Path.GetFullPath(At(file)), line), (Path.GetFullPath(problem.File), problem.Line));
        Assert.Contains(message, problem.Message);
    }

    private int Pack(string output)
    {
        var problems = new Problems();
        int jobsRun = Pack(output, problems);
        Assert.Empty(problems.Sorted());
        return jobsRun;
    }

    private int Pack(string output, Problems problems)
    {
        var content = new Content(root);
        var packer = new ContentPacker(At(output), content.Version);
        packer.Pack(content.Jobs(), problems);
        return packer.JobsRun;
    }

    private string? Load(string archive, string path, AssetKind kind)
    {
        using var opened = Archive.Open(At("out/" + archive));
        return opened.LoadText(path, kind);
    }

    private string At(string path) => Path.Combine(root, path);

    private void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(At(path))!);
        File.WriteAllText(At(path), text);
    }
}
