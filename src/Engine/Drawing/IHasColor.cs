namespace Brambello.Engine.Drawing;

/// <summary>Something that can be faded.</summary>
public interface IHasAlpha
{
    float Alpha { get; set; }
}

/// <summary>Something that can be tinted.</summary>
public interface IHasColor
{
    Color Color { get; set; }
}
