namespace Brambello.Engine.Text;

/// <summary>What happens to a text that does not fit its box.</summary>
public enum Overflow
{
    /// <summary>The characters get smaller.</summary>
    Shrink,

    /// <summary>What does not fit is left out.</summary>
    Clamp,

    /// <summary>The box takes the size of the text, which breaks only at line feeds.</summary>
    ResizeFreely,

    /// <summary>The box keeps its width and grows down.</summary>
    ResizeHeight,
}
