namespace Brambello.Engine.Templates;

/// <summary>A template file, with its styles and nested templates put in: ready to be built any number of times.</summary>
public sealed record Template(string Name, Element Root);

/// <summary>Says what is wrong in a file, and on which line.</summary>
public delegate void TemplateProblem(string file, int line, string message);
