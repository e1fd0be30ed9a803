namespace Brambello.Engine.Templates;

/// <summary>A template file, with its styles and nested templates put in: ready to be built any number of times.</summary>
public sealed record Template(string Name, Element Root);

/// <summary>Where an object came from, so that it can be built again.</summary>
/// <param name="Depth">The depth that its widget got.</param>
internal sealed record Origin(Template Template, Element Element, int Depth);

/// <summary>Says what is wrong in a file, and on which line.</summary>
public delegate void TemplateProblem(string file, int line, string message);
