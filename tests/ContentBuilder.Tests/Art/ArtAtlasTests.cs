using Brambello.ContentBuilder.Art;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Tests.Art;

public sealed class ArtAtlasTests : IDisposable
{
    private readonly string file = Path.GetTempFileName();
    private readonly Problems problems = new();

    public void Dispose() => File.Delete(file);

    [Fact]
    public void The_same_description_draws_the_same_pixels()
    {
        const string Frames = """
            <atlas scale="1.5">
              <picture name="frame_{each}" each="1 2 3 4 5 6 7 8 9" size="90,60">
                <group outline="3,#ffffff" shadow="4,3,#000000/0.5"><box inset="9" radius="1{each}" fill="#ff8800>#8800ff" puff="5"/></group>
              </picture>
            </atlas>
            """;
        var (first, second) = (Draw(Frames), Draw(Frames));

        Assert.Equal(Enumerable.Range(1, 9).Select(i => $"frame_{i}"), first.Select(picture => picture.Name));
        foreach (var (one, other) in first.Zip(second))
            Assert.Equal(one.Bitmap.Bytes, other.Bitmap.Bytes);
    }

    [Theory]
    [InlineData("6", 12, 12, 12, 12)]
    [InlineData("6,4", 12, 12, 8, 8)]
    [InlineData("6,5,2,1", 12, 10, 4, 2)]
    public void A_sliced_frame_has_its_border_in_pixels(string border, int left, int right, int top, int bottom)
    {
        var frame = Assert.Single(Draw($"""<atlas scale="2"><picture name="frame" size="50,20" border="{border}"/></atlas>"""));

        Assert.Equal(new Sides(left, right, top, bottom), frame.Border);
        Assert.Equal((100, 40, 0.5f), (frame.Bitmap.Width, frame.Bitmap.Height, frame.PixelSize));
    }

    [Fact]
    public void A_picture_is_exactly_as_wide_as_it_says()
    {
        var cell = Assert.Single(Draw("""<atlas scale="1.5"><picture name="cell" size="110.5"/></atlas>"""));

        Assert.Equal(110.5f, cell.Bitmap.Width * cell.PixelSize, 4);
    }

    [Fact]
    public void Parts_are_scaled_from_their_sheet_and_take_parameters()
    {
        var flag = Assert.Single(Draw("""
            <atlas>
              <part name="flag" sheet="10" left="#ff0000"><box at="-2.5,0" size="5,10" fill="{left}"/><box at="2.5,0" size="5,10" fill="#00ff00"/></part>
              <picture name="flag" size="40"><flag left="#0000ff"/></picture>
            </atlas>
            """)).Bitmap;

        Assert.Equal((SKColors.Blue, SKColors.Lime), (flag.GetPixel(2, 37), flag.GetPixel(37, 2)));
    }

    [Theory]
    [InlineData("<bx/>", "no shape or part 'bx'")]
    [InlineData("<box fil='#ffffff'/>", "box has no attribute 'fil'")]
    [InlineData("<box fill='gren'/>", "no colour 'gren'")]
    [InlineData("<box fill='#ffffff/60'/>", "'60' is no opacity")]
    [InlineData("<path d='M5 5 V'/>", "'M5 5 V' is no path data")]
    [InlineData("<emoji code='1f98x'/>", "no emoji '1f98x'")]
    [InlineData("<disc size='a'/>", "'a' in size is no number")]
    [InlineData("<box fill='{color}'/>", "'{color}' in fill: nothing has this name here")]
    [InlineData("<box>", "The 'box' start tag")]
    public void A_mistake_is_told_with_its_line_and_spares_the_other_pictures(string layer, string message)
    {
        var pictures = Draw($"""
            <atlas>
              <picture name="good" size="8"/>
              <picture name="bad" size="8">
                {layer}
              </picture>
            </atlas>
            """);

        var problem = Assert.Single(problems.Sorted());
        Assert.Equal((file, layer == "<box>" ? 5 : 4), (problem.File, problem.Line));
        Assert.StartsWith(message, problem.Message);
        Assert.Equal(layer == "<box>" ? [] : ["good"], pictures.Select(picture => picture.Name));
    }

    [Fact]
    public void Numbers_of_a_film_run_through_their_values()
    {
        var frames = Draw("""<film><film name="run" size="40,10" seconds="2"><box at="-15,0>-15,0>15,0" size="10" fill="#ff0000"/></film></film>""").ToList();

        Assert.Equal(40, frames.Count);
        Assert.Equal([9, 9, 24], ((int[])[0, 20, 30]).Select(frame => Enumerable.Range(0, 40).Last(x => frames[frame].Bitmap.GetPixel(x, 5).Alpha > 0)));
    }

    [Fact]
    public void A_part_inside_itself_is_a_mistake()
    {
        Assert.Empty(Draw("""<atlas><part name="knot"><knot/></part><picture name="rope" size="8"><knot/></picture></atlas>"""));
        Assert.Equal("the part 'knot' is drawn inside itself", Assert.Single(problems.Sorted()).Message);
    }

    private List<Picture> Draw(string description)
    {
        File.WriteAllText(file, description);
        return [.. ArtAtlas.Draw(file, problems)];
    }
}
