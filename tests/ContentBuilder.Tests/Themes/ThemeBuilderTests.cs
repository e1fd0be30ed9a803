using System.Numerics;
using System.Xml.Linq;
using Brambello.ContentBuilder.Art;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Themes;

namespace Brambello.ContentBuilder.Tests.Themes;

/// <summary>A content folder with one theme: a round ground, 20 across, around (30, 0).</summary>
public sealed class ThemeBuilderTests : IDisposable
{
    private const string Isle = """
        <theme id="310000" price="0" sound="1">
          <ground name="lawn" stage="10000" outline="disc" at="30,0,0" scale="20">
            <water at="-4,0,0" size="4,2"/>
            <animal name="cow" id="312001" stage="10001" at="0,0,4" size="2" roams="3" speed="1"/>
            <animal name="dog" id="312002" stage="10002" at="0,0,-4" size="2" roams="3" speed="1" follows="cow"/>
            <step name="house" stage="10002" gacha="1">
              <model image="toy_house" at="4,0,0" count="2" step="2,0,0" solid="1"/>
            </step>
          </ground>
        </theme>
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;

    public ThemeBuilderTests()
    {
        Write("art/models/isle.xml", """<atlas><picture name="ground_lawn" size="200" body="slab"><disc fill="#00ff00"/></picture></atlas>""");
        Write("art/models/toys.xml", """<atlas><picture name="toy_{each}" each="cow:1 dog:2 house food_apple"/><picture name="shore_disc"/></atlas>""");
        Write("art/images/map/item_gold.xml", "<texture/>");
        Write("tables/gacha.csv", "index,type,probability,itemId\n1,1,10,10\n2,2,10,6\n3,3,0,10");
        Write("tables/item.csv", "index,icon\n6,item_diamond\n10,item_gold");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private string Write(string name, string text)
    {
        string file = Path.GetFullPath(name, folder);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    private IReadOnlyList<Problem> Build()
    {
        var problems = new Problems();
        foreach (var job in new ThemeBuilder(folder).Jobs([]))
            job.Build(job.Source, new Output(), problems);
        return problems.Sorted();
    }

    [Theory]
    [InlineData("stage=\"10002\" gacha", "stage=\"10004\" gacha", 6, "a gap")]
    [InlineData("stage=\"10002\" gacha", "stage=\"10001\" gacha", 6, "comes before")]
    [InlineData("312002", "312001", 5, "used twice")]
    [InlineData("312002", "322001", 5, "ids 312001 to 312999")]
    [InlineData("name=\"house\"", "name=\"cow\"", 6, "used twice")]
    [InlineData("</step>", "</step><animal name=\"cat\" id=\"312003\" stage=\"10003\" size=\"1\" roams=\"1\" speed=\"1\"/>", 8, "ends with a decoration")]
    [InlineData("at=\"0,0,4\"", "at=\"0,0,12\"", 4, "off its ground")]
    [InlineData("at=\"0,0,4\"", "at=\"0,0,8.5\"", 4, "from the rim")]
    [InlineData("at=\"0,0,4\"", "at=\"0,0,7.5\"", 4, "roams beyond")]
    [InlineData("at=\"0,0,4\"", "at=\"-4,0,0\"", 4, "dry place")]
    [InlineData("at=\"0,0,4\"", "at=\"6,0,0\"", 4, "solid toy")]
    [InlineData("follows=\"cow\"", "follows=\"dog\"", 5, "no other animal")]
    [InlineData("follows=\"cow\"", "folows=\"cow\"", 5, "no attribute")]
    [InlineData("count=\"2\"", "count=\"5\"", 7, "in the air")]
    [InlineData("toy_house", "toy_hose", 7, "toy_hose")]
    [InlineData("name=\"lawn\"", "name=\"yard\"", 2, "ground_yard")]
    [InlineData("gacha=\"1\"", "gacha=\"2\"", 6, "item_diamond.xml")]
    [InlineData("gacha=\"1\"", "gacha=\"3\"", 6, "nothing to draw")]
    [InlineData("</step>", "", 9, "'step'")]
    public void A_mistake_is_refused_with_file_and_line(string right, string wrong, int line, string message)
    {
        string file = Write("themes/isle.xml", Isle.Replace(right, wrong));

        var problem = Assert.Single(Build());
        Assert.Equal((file, line), (problem.File, problem.Line));
        Assert.Contains(message, problem.Message);
    }

    [Fact]
    public void A_broken_art_file_is_told_instead_of_the_theme()
    {
        Write("themes/isle.xml", Isle);
        string toys = Write("art/models/toys.xml", "<atlas>\n<picture></atlas>");

        var problem = Assert.Single(Build());
        Assert.Equal((toys, 2), (problem.File, problem.Line));
    }

    [Fact]
    public void Two_themes_can_not_share_an_id()
    {
        Write("themes/isle.xml", Isle);
        Assert.Empty(Build());

        string twin = Write("themes/twin.xml", Isle);
        Assert.Contains(Build(), problem => (problem.File, problem.Line) == (twin, 1) && problem.Message.Contains("used twice"));
    }

    [Fact]
    public void Animals_walk_inside_the_rim_through_ponds_and_around_toys_that_are_yet_to_be_built()
    {
        var ground = ThemeReader.Read(Write("themes/isle.xml", Isle), "isle").Grounds[0];
        var picture = ArtAtlas.Draw(Path.Combine(folder, "art/models/isle.xml"), new Problems()).Single();
        var grid = new Land(ground, new Silhouette(picture.Bitmap)).Walkable;

        Assert.All([new(30, 0), new(26, 0), new(30, 8.6f), new Vector2(34, 2)], point => Assert.True(grid.Contains(point)));
        Assert.All([new(0, 0), new(30, 9.4f), new(34, 0), new Vector2(36, 0.6f)], point => Assert.False(grid.Contains(point)));
    }

    [Fact]
    public void A_preview_waits_under_the_sea_and_is_see_through()
    {
        var theme = ThemeReader.Read(Write("themes/isle.xml", Isle), "isle");
        var twin = ThemeTemplates.Model(theme, []).Elements().Single(static group => (string?)group.Attribute("name") == "lawn_VFX").Element("group")!;

        Assert.Equal(("house", "0,-20,0", null), ((string?)twin.Attribute("name"), (string?)twin.Attribute("at"), (string?)twin.Attribute("hidden")));
        Assert.Equal([("34,0,0", 0.7f), ("36,0,0", 0.7f)], twin.Descendants("model").Select(PlaceAndAlpha));

        static (string, float) PlaceAndAlpha(XElement model) => ((string)model.Attribute("at")!, (float)model.Attribute("alpha")!);
    }
}
