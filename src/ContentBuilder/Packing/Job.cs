namespace Brambello.ContentBuilder.Packing;

/// <summary>Turns a source into packed files. One that makes none is a check.</summary>
public delegate void Build(SourceFile source, Output output, Problems problems);

/// <summary>A piece of work that is done again only when its source, another input or the content builder itself changed.</summary>
public sealed record Job(SourceFile Source, Build Build)
{
    /// <summary>Every other file that the result depends on.</summary>
    public IReadOnlyList<string> OtherInputs { get; init; } = [];
}
