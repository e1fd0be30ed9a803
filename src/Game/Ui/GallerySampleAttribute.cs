namespace Brambello.Game.Ui;

/// <summary>
/// Marks a static method without parameters that opens its class's window with sample data, or the class of a window that fills itself.
/// The gallery lists it under the class's name, or as "Class.variant".
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class, Inherited = false)]
public sealed class GallerySampleAttribute(string? variant = null) : Attribute
{
    public string? Variant { get; } = variant;

    /// <summary>How many seconds after its opening the window is ready for a screenshot.</summary>
    public double Seconds { get; init; } = 0.6;
}
