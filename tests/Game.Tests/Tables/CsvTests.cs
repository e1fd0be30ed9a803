using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables;

public sealed class CsvTests : TableFixture
{
    public struct Sample
    {
        public int index;
        public short small;
        public byte tiny;
        public bool flag;
        public float number;
        public string text;
        public BlockColor color;
        public Vector3 place;
        public Vector4 area;
        public Color paint;
        public Color32 dye;
        public int[]? ints;
        public long[]? longs;
        public string[]? texts;
        public BlockColor[]? colors;
        public Vector2[]? places;
    }

    [Fact]
    public void A_text_without_a_record_type_is_read_as_what_its_cells_look_like()
    {
        Files["loose"] = "id,what,more\r\n1,true,\"a,\\b\"\n\r,skipped\r2,0.5,1e300,beyond\n3";
        Assert.Equal([[1, true, "a,b"], [2, 0.5f, 1e300], [3]], CSVReader.Read("loose").Select(static row => row.Values.ToArray()));
        Assert.Empty(CSVReader.Read("missing"));
        Assert.Equal(["a|b", "\"c,d\"", ""], CSVReader.GetColumn("a|b,\"c,d\","));
        Assert.Equal((0.5f, 0f, (byte)7, (byte)0), (CSVReader.ToFloat("0.5"), CSVReader.ToFloat("half"), CSVReader.ToByte("7"), CSVReader.ToByte("256")));
    }

    public sealed class Settings
    {
        public DateTime? day;
        public int small;
    }

    private object? Cell(string column, string cell)
    {
        Tables.ClearPatchData();
        Files["t.csv"] = $"index,{column}\n1,\"{cell}\"\n";
        Assert.True(Tables.AddTable<Sample>("t.csv"));
        Assert.True(Tables.FindData<Sample>(1, out var row));
        return typeof(Sample).GetField(column)!.GetValue(row);
    }

    [Theory]
    [InlineData("small", " 42 ", (short)42)]
    [InlineData("small", "+7", (short)7)]
    [InlineData("small", "4.0", (short)0)]
    [InlineData("small", "1e3", (short)0)]
    [InlineData("small", "40000", (short)0)]
    [InlineData("tiny", "256", (byte)0)]
    [InlineData("tiny", "-1", (byte)0)]
    [InlineData("flag", " TRUE ", true)]
    [InlineData("flag", "1", false)]
    [InlineData("number", "0.1234567891", 0.1234568f)]
    [InlineData("number", "1e-5", 0.00001f)]
    [InlineData("number", "16777216", 16777220f)]
    [InlineData("number", "1e99", 0f)]
    [InlineData("text", "a, b", "a, b")]
    [InlineData("text", @"one\ntwo C:\dir", "one\ntwo C:dir")]
    [InlineData("color", " Red", BlockColor.Red)]
    [InlineData("color", "red", BlockColor.Blue)]
    [InlineData("color", "4", BlockColor.Blue)]
    public void Reads_single_values(string column, string cell, object expected) => Assert.Equal(expected, Cell(column, cell));

    [Theory]
    [InlineData("(1,2,3)", 1, 2, 3)]
    [InlineData("1,2,3", 1, 2, 3)]
    [InlineData("(1,2)", 1, 2, 0)]
    [InlineData("(1,2,3,4)", 1, 2, 3)]
    [InlineData("(1,x,3)", 1, 0, 3)]
    [InlineData("(1)", 0, 0, 0)]
    public void Reads_places(string cell, float x, float y, float z) => Assert.Equal(new Vector3(x, y, z), Cell("place", cell));

    [Theory]
    [InlineData("<1,0.5,x,1>", 1, 0.5f, 0, 1)]
    [InlineData("<255,0,0,255>", 255, 0, 0, 255)]
    [InlineData("<1,0,0>", 0, 0, 0, 0)]
    [InlineData("<x,1,1,1>", 0, 0, 0, 0)]
    public void Reads_colours(string cell, float r, float g, float b, float a) => Assert.Equal(new Color(r, g, b, a), Cell("paint", cell));

    [Fact]
    public void Reads_four_numbers_and_colours_of_bytes()
    {
        Assert.Equal(new Vector4(1, 2, 3, 4), Cell("area", "(1,2,3,4)"));
        Assert.Equal(new Color32(255, 128, 0, 51), Cell("dye", "<255,128,0,51>"));
        Assert.Equal(new Color(1, 0, 0, 0.2f), (Color)new Color32(255, 0, 0, 51));
    }

    [Fact]
    public void A_list_keeps_every_row()
    {
        const string text = "index,small\n7,1\n7,2\n7\n0,3\n";
        Assert.Equal([1, 2, 3], CSVReader.ReadList<Sample>("t.csv", new StringReader(text)).Select(static row => (int)row.small));
        Assert.Empty(CSVReader.ReadList<Sample>("missing.csv", text: null));
    }

    [Fact]
    public void A_table_that_begins_with_names_keeps_every_row()
    {
        Files["t.csv"] = "color,small\nRed,1\nGreen,2\n";
        Tables.AddTable<Sample>("t.csv");
        Assert.True(Tables.FindData<Sample>((int)BlockColor.Green, out var row));
        Assert.Equal((2, 2), (row.small, Tables.GetTableCount<Sample>()));
    }

    [Fact]
    public void A_setting_of_an_unknown_type_is_told()
    {
        Files["config.csv"] = "index,keyword,value\n1,day,{5}\n2,small,{5}\n";
        Assert.Equal(5, Tables.ConverterRowColumnFromBundle<Settings>("config.csv")?.small);
        Assert.StartsWith("정의되지 않은 타입입니다. 타입:System.Nullable", Assert.Single(Logged));
    }

    [Fact]
    public void Reads_arrays()
    {
        Assert.Equal(new[] { 1, 2, 0 }, Cell("ints", "{1,2,x}"));
        Assert.Equal(new[] { 1, 2 }, Cell("ints", "1,2"));
        Assert.Equal(new[] { 0 }, Cell("ints", "{ }"));
        Assert.Null(Cell("ints", "{}"));
        Assert.Null(Cell("ints", ""));
        Assert.Equal(new[] { 5_000_000_000 }, Cell("longs", "{5000000000}"));
        Assert.Equal(new[] { "a", " b" }, Cell("texts", "{a, b}"));
        Assert.Equal(new[] { BlockColor.Red, BlockColor.Blue, BlockColor.Blue }, Cell("colors", "{Red, Blue,Pink}"));
        Assert.Equal(new Vector2[] { new(1, 2), new(3, 4) }, Cell("places", "{(1,2),(3,4)}"));
        Assert.Equal(Array.Empty<Vector2>(), Cell("places", "{}"));
    }

    [Theory]
    [InlineData("1,2|3,4", new[] { "1", "2|3", "4" })]
    [InlineData("a,,b,", new[] { "a", "", "b", "" })]
    [InlineData("1,\"a,b\",2", new[] { "1", "\"a,b\"", "2" })]
    [InlineData("1,x\"a,b\",2", new[] { "1", "\"a,b\"", "2" })]
    [InlineData("1,\"a \"b\", c\"", new[] { "1", "\"a \"b\"", " c\"" })]
    [InlineData("1,\"a|b,c\",2", new[] { "1", "b,c\",2" })]
    public void Cuts_lines_into_cells(string line, string[] expected)
    {
        var cells = new List<Range>();
        CsvReadHelper.GetColumn(line, cells);
        Assert.Equal(expected, cells.Select(cell => line[cell]));
    }

    [Fact]
    public void A_bad_row_is_told_and_the_rest_loads()
    {
        Files["t.csv"] = "index,places,small\r\n1,{},1\r\n2,{}\r\n\r\n3,\"{(1,2),(3)}\",3\r\n4,{},x\r\n1,{},5\r\n";
        Assert.True(Tables.AddTable<Sample>("t.csv"));
        Assert.Equal([(1, (short)5), (4, (short)0)], Tables.FindTable<Sample>()!.Select(row => (row.index, row.small)));
        Assert.Collection(Logged,
            text => Assert.StartsWith("t.csv, row 3: 2 cells for 3 columns", text),
            text => Assert.StartsWith("t.csv, row 5: places", text),
            text => Assert.StartsWith("t.csv, row 6: small", text));
    }

    [Fact]
    public void The_device_language_changes_no_number_and_no_name()
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new("tr-TR");
            Files["effect.csv"] = "INDEX, LIFETIME \n7,0.35\n";
            Files["config.csv"] = "index,keyword,value\n1,HEARTINIT,5\n";
            Tables.AddTable<EffectTable>("effect.csv");

            Assert.Equal(0.35f, Tables.FindNullableData<EffectTable>(7)?.lifeTime);
            Assert.Equal(5, Tables.ConverterRowColumnFromBundle<AccountConfiguration>("config.csv")?.heartInit);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void A_built_in_table_ends_at_the_first_row_without_a_key()
    {
        Files["built-in/t.csv"] = "index,small,Text\n3,1,a,more\n0,2,b\n4,3,c\n";
        Assert.True(Tables.AddTableFromResources<Sample>("t.csv"));
        var row = Assert.Single(Tables.FindTable<Sample>()!);
        Assert.Equal((3, (short)1, null), (row.index, row.small, row.text));
        Assert.Equal(["Invalid TableIndex(0)!!! : t"], Logged);
    }

    [Theory]
    [InlineData(51, 0)]
    [InlineData(52, 1)]
    [InlineData(104, 2)]
    public void Big_tables_load_over_frames(int rows, int frames)
    {
        string good = string.Concat(Enumerable.Range(1, rows).Select(i => $"{i},t\n"));
        Files["text.csv"] = "index,text\n" + string.Concat(Enumerable.Repeat("1\n", 10)) + good;
        Assert.Equal(frames, Play(Tables.AddTableSync<TextTable>("text.csv")));
        Assert.Equal(rows, Tables.GetTableCount<TextTable>());
    }

    [Fact]
    public void Columns_that_a_preset_lacks_keep_their_defaults()
    {
        Files["shake.csv"] = "index,strength\n1,20\n";
        Tables.AddTable<CameraShakeTable>("shake.csv");
        Assert.True(Tables.FindData<CameraShakeTable>(1, out var shake));
        Assert.Equal((20f, 65, 0.35f, (byte)1), (shake.strength, shake.vibrato, shake.duration, shake.fadeOut));
    }
}
