namespace Brambello.Game.Ui;

/// <summary>
/// Marks a static method without parameters that opens its class's window with sample data.
/// The gallery lists it under the class's name, or as "Class.variant".
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GallerySampleAttribute(string? variant = null) : Attribute
{
    public string? Variant { get; } = variant;
}
