/*
 * Pins down the format that Packer writes and how tolerant it is when reading. A record has one
 * Pack method for both directions: it passes its fields by reference, so the same calls write them
 * or fill them. The tests turn the bytes into JSON to compare them, or start from JSON to feed in
 * input that Packer would not write itself. Board, Grid and the Piece classes cover plain classes,
 * whose kinds must be listed in a PackedClasses.
 */
using System.Buffers;
using System.Numerics;
using Brambello.Game.Core.Packing;
using MessagePack;

namespace Brambello.Game.Tests.Core.Packing;

public sealed class PackerTests
{
    private enum Colour { Red = 1, Blue = 7 }

    private sealed class Part : IPacked
    {
        public int size;

        public void Pack(ref Packer p) => p.Value(ref size);
    }

    /// <summary>
    /// Several defaults are neither zero nor empty, so a test can tell a member left alone from one
    /// that was read as nothing.
    /// </summary>
    private sealed class Whole : IPacked
    {
        public short small = 3;
        public ushort positive;
        public long big;
        public bool flag;
        public string text = "none";
        public Vector3 place;
        public Part part = new() { size = 9 };
        public Part? other;
        public List<int> numbers = [1];
        public List<List<long>> rows = [];
        public Dictionary<long, Part> parts = [];

        /// <summary>
        /// The order of these calls is the order of the members in the output, and each argument's
        /// name becomes the key.
        /// </summary>
        public void Pack(ref Packer p)
        {
            p.Value(ref small);
            p.Value(ref positive);
            p.Value(ref big);
            p.Value(ref flag);
            p.Value(ref text);
            p.Value(ref place);
            p.Record(ref part);
            p.Record(ref other);
            p.Numbers(ref numbers);
            p.Rows(ref rows);
            p.Records(ref parts);
        }
    }

    /// <summary>Plain classes, of which a saved one may be of a derived kind.</summary>
    private class Piece
    {
        public int x;
        public Colour colour;
    }

    private sealed class Train : Piece
    {
        public List<int> cars = [];
        public Dictionary<int, int> load = [];
    }

    private sealed class Stranger : Piece;

    private sealed class Board(PackedClasses classes) : IPacked
    {
        /// <summary>
        /// Leaves out Stranger on purpose; the last test relies on that.
        /// </summary>
        public static readonly PackedClasses Known = new([typeof(Grid), typeof(Piece), typeof(Train)]);

        public Grid grid = new();

        /// <summary>
        /// Reading makes its Board through this constructor, so the reader goes by Known whatever
        /// set the writer used.
        /// </summary>
        public Board() : this(Known)
        {
        }

        public void Pack(ref Packer p) => p.Plain(ref grid, classes);
    }

    private sealed class Grid
    {
        public Dictionary<Colour, Dictionary<int, Piece>> pieces = [];
    }

    private static byte[] Packed<T>(T record, bool namesClasses = false) where T : IPacked
    {
        var output = new ArrayBufferWriter<byte>();
        Packer.Write(record, output, namesClasses);
        return output.WrittenSpan.ToArray();
    }

    private static string Json<T>(T record, bool namesClasses = false) where T : IPacked =>
        MessagePackSerializer.ConvertToJson(Packed(record, namesClasses));

    private static Whole Read(string json) => Packer.Read<Whole>(MessagePackSerializer.ConvertFromJson(json));

    [Fact]
    public void Every_kind_of_member_comes_back()
    {
        var whole = new Whole
        {
            small = -5,
            positive = 65535,
            big = long.MinValue,
            flag = true,
            text = "Grüße",
            place = new(1, -2.5f, 3),
            part = new() { size = 4 },
            numbers = [3, 2],
            rows = [[1, 2], []],
            parts = { [5_000_000_000] = new() { size = 6 } },
        };

        string json = Json(whole);
        Assert.Equal(
            """{"small":-5,"positive":65535,"big":-9223372036854775808,"flag":true,"text":"Gr\u00fc\u00dfe","place":[1,-2.5,3],"""
            + """
            "part":{"size":4},"other":null,"numbers":[3,2],"rows":[[1,2],[]],"parts":{"5000000000":{"size":6}}}
            """,
            json.Replace("ü", "\\u00fc").Replace("ß", "\\u00df"));
        // Comparing the JSON of the copy spares Whole an equality of its own.
        Assert.Equal(json, Json(Packer.Read<Whole>(Packed(whole))));
    }

    [Fact]
    public void Saves_name_the_class_of_each_record_first() => Assert.Equal("""{"_type":"Part","size":2}""", Json(new Part { size = 2 }, namesClasses: true));

    [Fact]
    public void Unknown_missing_empty_and_moved_members_do_no_harm()
    {
        // Unknown members are skipped with all they contain, also inside a nested record. A null
        // part keeps its default size of 9, the absent numbers stay [1], and big may come before
        // small although Pack asks for small first.
        var whole = Read("""{"text":"late","new":{"a":[1,{"b":2}]},"part":null,"big":7,"small":8,"other":{"more":1,"size":5},"end":0}""");
        Assert.Equal(("late", 9, 5), (whole.text, whole.part.size, whole.other!.size));
        Assert.Equal("7 8", $"{whole.big} {whole.small}");
        Assert.Equal([1], whole.numbers);
    }

    /// <summary>Claims of the free track stand first, those of the paid one second.</summary>
    [Fact]
    public void A_missing_row_keeps_its_place() => Assert.Equal([[], [5, 6]], Read("""{"rows":[null,[5,6]]}""").rows);

    /// <summary>
    /// In turn: a number beyond the 32767 of a short, a number for a text, a vector with one part,
    /// an array for a record, and no record at all.
    /// </summary>
    [Theory]
    [InlineData("""{"small":70000}""")]
    [InlineData("""{"text":5}""")]
    [InlineData("""{"place":[1]}""")]
    [InlineData("""[1,2]""")]
    [InlineData("null")]
    public void Wrong_values_are_damage(string json) => Assert.Throws<MessagePackSerializationException>(() => Read(json));

    [Fact]
    public void Plain_classes_come_back_as_what_they_were()
    {
        var board = new Board();
        board.grid.pieces[Colour.Blue] = new()
        {
            [12] = new Train { x = 3, colour = Colour.Red, cars = [4, 5], load = { [1] = 2 } },
            [13] = new Piece { x = 1 },
        };
        var pieces = Packer.Read<Board>(Packed(board)).grid.pieces[Colour.Blue];
        // IsType wants the exact class, so a Train that came back as a mere Piece would fail.
        var train = Assert.IsType<Train>(pieces[12]);
        Assert.Equal((3, Colour.Red, 2), (train.x, train.colour, train.load[1]));
        Assert.Equal([4, 5], train.cars);
        Assert.IsType<Piece>(pieces[13]);
    }

    [Fact]
    public void A_document_can_not_bring_another_class_into_being()
    {
        // The writer knows Stranger but the reader does not, so the value comes back as the
        // declared Piece, with x still 8.
        var open = new PackedClasses([typeof(Grid), typeof(Stranger)]);
        var board = new Board(open);
        board.grid.pieces[Colour.Red] = new() { [1] = new Stranger { x = 8 } };
        var piece = Packer.Read<Board>(Packed(board)).grid.pieces[Colour.Red][1];
        Assert.Equal((typeof(Piece), 8), (piece.GetType(), piece.x));
    }
}
