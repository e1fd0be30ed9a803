namespace Brambello.Engine.Drawing;

/// <summary>Something drawn whose opacity can be animated: 0 is invisible, 1 opaque.</summary>
public interface IHasAlpha
{
    float Alpha { get; set; }
}

/// <summary>Something drawn whose colour can be animated.</summary>
public interface IHasColor
{
    Color Color { get; set; }
}
