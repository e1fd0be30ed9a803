using System.Text;
using Brambello.Game.Core;

namespace Brambello.Game.Tools;

/// <summary>What can be typed into the developer's console.</summary>
public sealed class ConsoleCommands : Singleton<ConsoleCommands>
{
    private sealed record Command(string Description, string Usage, Func<string[], string> Run);

    private readonly SortedDictionary<string, Command> commands = new(StringComparer.Ordinal);

    public void Register(string name, string description, string usage, Func<string[], string> run) =>
        commands[name] = new(description, usage, run);

    public void UnRegister(string name) => commands.Remove(name);

    /// <summary>Runs a command with what follows it, and returns what it has to say.</summary>
    public string Execute(string line) => line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var name, .. var args]
        && commands.TryGetValue(name, out var command) ? command.Run(args) : Help();

    /// <summary>How a command is used, or which there are.</summary>
    public string Help(params string[] args)
    {
        if (args is [var name, ..] && commands.TryGetValue(name, out var command))
            return $"{command.Description}\r\n{command.Usage}\r\n";

        var list = new StringBuilder();
        foreach (var (known, about) in commands)
            list.Append($"{known} : {about.Description}\r\n");
        return list.ToString();
    }
}
