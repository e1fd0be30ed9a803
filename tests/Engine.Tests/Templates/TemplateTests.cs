using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tests.Widgets;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Tests.Templates;

public sealed class TemplateTests : WidgetTest
{
    public sealed class RewardPopUp : Component
    {
        public ScrollView mScroll = null!;
        public Label[] mStars = [];
        public List<string> Calls = [];

        [Operation]
        public void OnConfirm() => Calls.Add("confirm");

        [Operation]
        public void OnTab(int tab) => Calls.Add($"tab {tab}");

        public void Secret() => Calls.Add("secret");
    }

    public sealed class RowList : Component
    {
        public Node mItem = null!;
        public ScrollView mView = null!;
        public Vector2 mItemPadding;
    }

    public sealed class Row : Component
    {
        public Node mItemParent = null!;
        public Label mDesc = null!;
        public RewardPopUp? mWindow;
    }

    public sealed class Remark : Component
    {
        public RewardPopUp? mWindow;
    }

    public sealed class Route : Component
    {
        public Vector2[] Points = [];
    }

    private const string Popup = """
        <panel name="popup">
          <RewardPopUp/>
          <scroll name="mScroll" at="0,20" size="760,870" soft="0,12">
            <RowList mItem="row" mItemPadding="0,8"/>
            <group name="above"/>
            <group name="row" size="704,166">
              <Row mWindow="popup"/>
              <sprite image="white" size="704,166" block="true"/>
              <group name="mItemParent" at="-260,0"><Remark mWindow="popup"/></group>
              <label name="mDesc" style="body" at="70,0" size="480,60" text="=authored"/>
            </group>
          </scroll>
          <label name="mStars[]" text="1"/>
          <label name="mStars[]" text="2"/>
          <button name="ok" image="white" size="200,100" at="0,-550" click="OnConfirm; OnTab(2)"/>
        </panel>
        """;

    private readonly List<string> problems = [];

    public TemplateTests()
    {
        SceneWorld.Assets.Add(Atlas);
        SceneWorld.Builder.Classes = new(typeof(SceneWorld).Assembly, typeof(TemplateTests).Assembly);
        SceneWorld.Templates.Problem = (file, line, message) => problems.Add($"{file}({line}): {message}");
        SceneWorld.Templates.AddStyles("styles", """<styles><style name="text" fontSize="20"/><style name="body" style="text" color="ff0000"/></styles>""");
    }

    private Node Build(string xml) => SceneWorld.Builder.Build(SceneWorld.Templates.Read("test", xml)!);

    [Fact]
    public void Objects_are_put_into_the_fields_of_their_names()
    {
        var window = Build(Popup);
        var popup = window.Get<RewardPopUp>()!;
        var list = popup.mScroll.Get<RowList>()!;
        var row = list.mItem.Get<Row>()!;

        Assert.Empty(problems);
        Assert.Same(popup.mScroll, list.mView);
        Assert.Equal(new Vector2(0, 8), list.mItemPadding);
        Assert.Equal(("mItemParent", "authored"), (row.mItemParent.Name, row.mDesc.Text));
        Assert.Equal((20, new Color(1, 0, 0)), (row.mDesc.FontSize, row.mDesc.Color));
        Assert.Same(popup, row.mWindow);
        Assert.Equal(["1", "2"], popup.mStars.Select(s => s.Text));

        Tap(new(0, -550));
        Assert.Equal(["confirm", "tab 2"], popup.Calls);
    }

    [Fact]
    public void Points_of_a_list_stand_between_blanks()
    {
        Assert.Equal([new(3, 4), new(3, 5)], Build("""<group><Route Points="3,4 3,5"/></group>""").Get<Route>()!.Points);
        Assert.Empty(problems);
    }

    [Fact]
    public void An_element_overrides_its_style()
    {
        SceneWorld.Templates.AddStyles("styles", """<styles><style name="spark" count="3" speed="5" alpha="1"/></styles>""");
        var sparks = Build("""<effect image="white" style="spark" speed="7" alpha="0.5"/>""").Get<ParticleRenderer>()!;
        Assert.Equal((3, 7, 0.5f), (sparks.Count, sparks.Speed, sparks.Fade));
    }

    [Fact]
    public void A_clone_is_built_again_as_authored()
    {
        var popup = Build(Popup).Get<RewardPopUp>()!;
        var row = popup.mScroll.Get<RowList>()!.mItem;
        row.Get<Row>()!.mDesc.Text = "changed";
        row.Active = false;
        var clone = SceneWorld.Builder.Clone(row)!.Get<Row>()!;

        Assert.Empty(problems);
        Assert.False(clone.Node.Active);
        Assert.Same(row.Parent, clone.Node.Parent);
        Assert.NotSame(row.Get<Row>()!.mDesc, clone.mDesc);
        Assert.Equal("authored", clone.mDesc.Text);
        Assert.Same(popup, clone.mWindow);
        Assert.Same(popup, clone.mItemParent.Get<Remark>()!.mWindow);
    }

    [Fact]
    public void What_is_built_later_lies_where_its_parent_does()
    {
        var window = Build("""<panel><sprite image="white"/><group name="place"/><sprite name="above" image="white"/></panel>""");
        var icon = SceneWorld.Builder.Build(SceneWorld.Templates.Read("icon", """<group><sprite image="white"/><sprite image="white"/></group>""")!,
            window.Find("place"));
        Assert.All(icon.GetAllBelow<Widget>(hiddenToo: true), widget =>
            Assert.InRange(widget.Depth, window.ChildAt(0).Get<Widget>()!.Depth + 1, window.Find("above")!.Get<Widget>()!.Depth - 1));
    }

    [Fact]
    public void A_button_has_its_text_above_its_picture_and_in_its_style()
    {
        var window = Build("""
            <panel><sprite image="white"/><button image="white" size="200,100" label="sign" text="=Go" textStyle="body"/><sprite name="next"/></panel>
            """);
        var label = window.GetBelow<Label>()!;
        var button = label.Node.Parent!.Get<Widget>()!;
        Assert.Equal(("sign", "Go", new Color(1, 0, 0), 20), (label.Node.Name, label.Text, label.Color, label.FontSize));
        Assert.Equal([0, 1, 2, 3], new[] { window.ChildAt(0).Get<Widget>()!, button, label, window.Find("next")!.Get<Widget>()! }.Select(w => w.Depth));
        Assert.Empty(problems);
    }

    [Theory]
    [InlineData("""<sprite image="unknown"/>""", "unknown")]
    [InlineData("""<spite image="white"/>""", "spite")]
    [InlineData("""<sprite image="white" colour="ff0000"/>""", "colour")]
    [InlineData("""<sprite image="white" size="a,b"/>""", "a,b")]
    [InlineData("""<sprite image="white" size="16.110"/>""", "16.110")]
    [InlineData("""<sprite image="white" at="0.412"/>""", "0.412")]
    [InlineData("""<sprite image="white" alpha="0,5"/>""", "0,5")]
    [InlineData("""<effect image="white" size="30>0,5"/>""", "0,5")]
    [InlineData("""<group><Ghost/></group>""", "Ghost")]
    [InlineData("""<group style="ghost"/>""", "ghost")]
    [InlineData("""<group><Row mDesk="a"/><group name="mItemParent"/><label name="mDesc"/></group>""", "mDesk")]
    [InlineData("""<group><Row/><group name="mItemParent"/></group>""", "Row.mDesc")]
    [InlineData("""<group><RewardPopUp mScroll="a"/></group>""", "\"a\"")]
    [InlineData("""<panel><scroll name="mScroll"/><RewardPopUp/><button click="Secret"/></panel>""", "Secret")]
    [InlineData("""<panel><scroll name="mScroll"/><RewardPopUp/><button click="OnTab(x)"/></panel>""", "\"x\"")]
    public void A_fault_is_told_with_its_line(string xml, string what)
    {
        Build($"<group>\n{xml}\n</group>");
        Assert.Contains(problems, p => p.StartsWith("test(2): ") && p.Contains(what));
    }

    [Fact]
    public void Templates_that_use_each_other_are_a_fault()
    {
        string file = Path.GetTempFileName();
        var writer = new ArchiveWriter();
        writer.Add("a", AssetKind.Template, """<group><use template="b"/></group>"""u8);
        writer.Add("b", AssetKind.Template, """<group><use template="a"/></group>"""u8);
        writer.Save(file);
        using var archive = Archive.Open(file);
        File.Delete(file);
        SceneWorld.Assets.Open(archive);
        Assert.NotNull(SceneWorld.Builder.Build("a"));
        Assert.Contains(problems, p => p.StartsWith("b(1): ") && p.Contains("\"a\""));
    }

    [Fact]
    public void An_unknown_component_stays_as_missing_and_the_rest_builds()
    {
        var node = Build("""<group><Ghost/><sprite name="rest" image="white"/></group>""");
        Assert.Equal("Ghost", node.Get<MissingComponent>()!.ClassName);
        Assert.NotNull(node.Find("rest"));
    }
}
