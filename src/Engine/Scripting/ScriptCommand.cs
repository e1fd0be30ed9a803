namespace Brambello.Engine.Scripting;

/// <summary>A step that a game adds to its scripts.</summary>
/// <param name="Usage">The verb, and behind it the name of its one argument if it has one: "days N".</param>
/// <param name="Play">Takes the argument and yields plain steps, each when the one before is done. An <see cref="ArgumentException"/> stops the script.</param>
public sealed record ScriptCommand(string Usage, Func<string, IEnumerable<Step>> Play)
{
    internal bool Matches(string[] words) => Usage.Split(' ') is var usage && usage[0] == words[0] && usage.Length == words.Length;
}
