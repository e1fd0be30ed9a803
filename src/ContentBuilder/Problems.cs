using System.Collections.Concurrent;

namespace Brambello.ContentBuilder;

/// <summary>A mistake in the content. Line 0 speaks of the whole file.</summary>
public sealed record Problem(string File, int Line, string Message)
{
    /// <summary>The form in which build tools and editors recognise an error and jump to it.</summary>
    public override string ToString() =>
        $"{Path.GetRelativePath(Environment.CurrentDirectory, File)}{(Line > 0 ? $"({Line})" : "")}: error: {Message}";
}

/// <summary>Gathers every mistake of a build, from all builders and checks at once.</summary>
public sealed class Problems
{
    private readonly ConcurrentBag<Problem> found = [];

    public bool Any => !found.IsEmpty;

    public void Add(string file, int line, string message) => found.Add(new Problem(file, line, message));

    public void Add(Problems others)
    {
        foreach (var problem in others.found)
            found.Add(problem);
    }

    /// <summary>All mistakes, each once, by file and line.</summary>
    public IReadOnlyList<Problem> Sorted() =>
        [.. found.Distinct().OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line)
            .ThenBy(problem => problem.Message, StringComparer.Ordinal)];
}
