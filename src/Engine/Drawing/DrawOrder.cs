namespace Brambello.Engine.Drawing;

/// <summary>The sorting layers, from the bottom.</summary>
public enum SortingLayer { Default, Back, Middle, Top }

/// <summary>Where in the picture something is drawn: by sorting layer, then order, then render queue.</summary>
public readonly record struct DrawOrder(SortingLayer Layer, int Order, int Queue = DrawOrder.FirstQueue)
{
    public const int FirstQueue = 3000;

    internal long Key => (long)Layer << 56 | (long)(Order + (1 << 27)) << 28 | (uint)Queue;
}

/// <summary>Something with its own place in the order of drawing.</summary>
public interface IDrawn
{
    void Draw(Canvas canvas);
}

/// <summary>Whoever has something to draw tells so once a frame and camera.</summary>
public interface IDrawSource
{
    void Collect(Painter painter);
}
