using System.Globalization;

namespace Brambello.ContentBuilder.Stages;

/// <summary>A line of a stage text, with the lines that are indented below it. Behind a # comes a comment, but not in a grid.</summary>
internal sealed class Entry(string file, int line, string text)
{
    public List<Entry> Below { get; } = [];

    /// <summary>The words of a grid's row.</summary>
    public string[] Cells { get; } = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public string[] Words { get; } = text.Split(" #")[0] is var words && words.StartsWith('#') ? [] : words.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public string Name => Words is [var first, ..] ? first : "";

    public static Entry Read(string file)
    {
        var root = new Entry(file, 0, "");
        var open = new Stack<(int Indent, Entry Entry)>([(-1, root)]);
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            string text = line.Trim();
            if (text == "")
                continue;

            int indent = line.Length - line.TrimStart().Length;
            while (open.Peek().Indent >= indent)
                open.Pop();
            var entry = new Entry(file, index + 1, text);
            open.Peek().Entry.Below.Add(entry);
            open.Push((indent, entry));
        }

        return root;
    }

    /// <summary>The first line below that begins with this word.</summary>
    public Entry? Find(string name) => Below.Find(entry => entry.Name == name);

    /// <summary>This line and all below.</summary>
    public IEnumerable<Entry> All() => Below.SelectMany(static entry => entry.All()).Prepend(this);

    /// <summary>A mistake in this line.</summary>
    public StageException Wrong(string message) => new(file, line, message);

    public string Word(int index) => index < Words.Length ? Words[index] : throw Wrong($"\"{Name}\" needs more words");

    public int Number(int index) => Number(Word(index));

    public int Number(string word) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : throw Wrong($"\"{word}\" is no number");
}

/// <summary>A mistake in a stage text.</summary>
internal sealed class StageException(string file, int line, string message) : Exception(message)
{
    public string File => file;
    public int Line => line;
}
