namespace Brambello.Engine.Drawing;

/// <summary>The sorting layers, from the bottom.</summary>
public enum SortingLayer { Default, Back, Middle, Top }

/// <summary>When something is drawn within a frame: by sorting layer, then order, then render queue.</summary>
public readonly record struct DrawOrder(SortingLayer Layer, int Order, int Queue = DrawOrder.FirstQueue)
{
    public const int FirstQueue = 3000;

    internal long Key => (long)Layer << 56 | (long)(Order + (1 << 27)) << 28 | (uint)Queue;
}

/// <summary>Something with its own place in the drawing order.</summary>
public interface IDrawn
{
    void Draw(Canvas canvas);
}

/// <summary>Adds what it has to draw to the painter, once a frame for each camera.</summary>
public interface IDrawSource
{
    void Collect(Painter painter);
}
