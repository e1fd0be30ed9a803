using Brambello.ContentBuilder.Art;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Tests.Art;

public sealed class BodyTests
{
    [Theory]
    [InlineData(false, 0.1f)]
    [InlineData(true, 0.5f)]
    public void A_crossed_body_is_as_wide_from_the_side_as_from_the_front(bool crossed, float reach)
    {
        using var square = new SKBitmap(64, 64);
        square.Erase(SKColors.Green);
        var shape = new Body(BodyKind.Puffed, Depth: 0.1f, Waist: 0, Grid: 12, Side: Color.White, crossed).Shape(new Silhouette(square));

        Assert.Equal(0.5f, shape.Vertices.Max(static vertex => vertex.Position.X), 0.02f);
        Assert.Equal(reach, shape.Vertices.Max(static vertex => vertex.Position.Z), 0.02f);
        Assert.All(shape.Indices, index => Assert.InRange(index, 0, shape.Vertices.Length - 1));
    }
}
