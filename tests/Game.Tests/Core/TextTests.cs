/*
 * Fixes the edge cases of the text helpers: parsing numbers and enums, splitting, formatting, and
 * reading and writing CSV. Failed number parsing gives 0 and logs an error, which the tests read
 * through Errors of RunTest.
 */
using System.Numerics;
using System.Text;
using Brambello.Engine.Drawing;
using Brambello.Game.Core;

namespace Brambello.Game.Tests.Core;

public sealed class TextTests : RunTest
{
    private enum Fruit { None, Apple = 3 }

    /// <summary>
    /// Empty text gives -1 without an error, while 2147483648 is one more than an int holds and
    /// gives 0 with one.
    /// </summary>
    [Theory]
    [InlineData("", -1, 0)]
    [InlineData(" 42 ", 42, 0)]
    [InlineData("abc", 0, 1)]
    [InlineData("2147483648", 0, 1)]
    public void Whole_numbers(string text, int expected, int errors)
    {
        Assert.Equal(expected, text.ToInt());
        Assert.Equal(Enumerable.Repeat($"StringExtension.ToInt() : {text} Parsing Error!", errors), Errors);
    }

    [Fact]
    public void What_is_out_of_range_is_no_number()
    {
        Assert.Equal(((byte)0, 0L, 1.5f, 0f), ("256".ToByte(), "9223372036854775808".ToLong(), "1.5".ToFloat(), "1e50".ToFloat()));
        Assert.Equal([1, 2, 0], "1,2,x".ToByteList(','));
        Assert.Equal([1, 2, 3], " 123 ".ToByteList());
        // One each for 256, the long that is one too large, 1e50 and the x in the list.
        Assert.Equal(4, Errors.Count());
    }

    [Fact]
    public void Tests()
    {
        Assert.True("Abc".IsLowerEquals("aBC") && "가나다abc123".IsAlphaNumericKorean());
        // Two empty texts do not count as equal, a lone Korean letter is not a syllable, and a
        // final line break is not overlooked.
        Assert.False("".IsLowerEquals("") || "가 나".IsAlphaNumericKorean() || "ㄱ".IsAlphaNumericKorean() || "a\n".IsAlphaNumeric());
    }

    [Fact]
    public void Conversions()
    {
        Assert.Equal("Hello world again", "HelloWorldAgain".ToDisplayCamelCase());
        // The colour's own alpha of 0.2 is ignored in favour of FF, and 0.5 becomes 7F, so 127.5
        // is cut and not rounded up.
        Assert.Equal("<color=#FF7F00FF>abc</color>", "abc".ToColorTag(new Color(1, 0.5f, 0, 0.2f)));
        // Only numbers above zero are kept, and null is returned when none remain.
        Assert.Equal([3, 7], Text.Split2Index("3,0,-2,a,7")!);
        Assert.Null(Text.Split2Index("0,-1"));
        Assert.Empty(Text.Split2Int("a", ',')!);
        Assert.Equal(["a", "b"], Text.Split2Str("a,,b", ',')!);
        Assert.Equal("{{}}", Text.Format("{{}}"));
        // A broken pattern comes back as it is instead of throwing.
        Assert.Equal("{0} of {1", Text.Format("{0} of {1", 1, 2));
        Assert.Equal(("A", "aBC"), (Text.ToCamelCase("A"), Text.ToCamelCase("ABC")));
    }

    [Fact]
    public void Enumerations()
    {
        // A list of names, which Enum.Parse would accept, gives the default here.
        Assert.Equal((Fruit.Apple, Fruit.None, Fruit.None), ("apple".ToEnum<Fruit>(), "".ToEnum<Fruit>(), "None,Apple".ToEnum<Fruit>()));
        Assert.False(EnumUtil.TryParse(" Apple", out Fruit _) || EnumUtil.TryParse("7 ", out Fruit _));
        // TryParse accepts a number without a name, but Contains does not and hands back None.
        Assert.True(EnumUtil.TryParse("7", out Fruit unnamed) && (int)unnamed == 7);
        Assert.False(EnumUtil.Contains(7, out Fruit none) || none != Fruit.None || EnumUtil.TryParse("apple", ignoreCase: false, out Fruit _));
        Assert.Throws<ArgumentException>(() => EnumUtil.Parse<Fruit>("pear"));
    }

    /// <summary>
    /// A final comma adds no empty field, text after a closing quote is dropped, and an open quote
    /// runs to the end of the line.
    /// </summary>
    [Theory]
    [InlineData("a,,c", "a||c")]
    [InlineData(",a", "|a")]
    [InlineData("a,b,", "a|b")]
    [InlineData("\"x,y\",z", "x,y|z")]
    [InlineData("\"a\"\"b\"", "a\"b")]
    [InlineData("\"ab\"cd,e", "ab|e")]
    [InlineData("\"ab,c", "ab,c")]
    public void Csv_fields(string line, string fields)
    {
        using var reader = new CsvFileReader(new MemoryStream(Encoding.UTF8.GetBytes(line + "\n\nmore")));
        // Filled with more fields than any line has, to show that ReadRow removes the leftovers.
        var row = new CsvRow { "1", "2", "3", "4" };
        Assert.True(reader.ReadRow(row));
        Assert.Equal(fields.Split('|'), row);
        // The blank line ends the reading although more text follows.
        Assert.False(reader.ReadRow(row));
    }

    [Fact]
    public void Csv_texts()
    {
        Assert.Equal("1,,x", CSVBuilder.GetCsvLine(1, null, "x"));
        Assert.Equal("\"{(1, 2),(3, 4)}\"", CSVBuilder.GetVector2List([new Vector2(1, 2), new Vector2(3, 4)]));
        using var reader = new CsvFileReader(new MemoryStream(Encoding.UTF8.GetBytes(CSVBuilder.GetString("a\"b"))));
        var row = new CsvRow();
        reader.ReadRow(row);
        Assert.Equal(["a\"b"], row);
    }
}
