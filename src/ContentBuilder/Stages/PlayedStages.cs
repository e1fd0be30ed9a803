using System.Globalization;

namespace Brambello.ContentBuilder.Stages;

/// <summary>How a stage went when it was played many times by itself.</summary>
/// <param name="Fingerprint">The fingerprint of the stage as it was then.</param>
/// <param name="Won">How many of a hundred tries were won.</param>
/// <param name="Stars">Scores that nearly all, half and few of the winners reached.</param>
internal sealed record PlayedStage(int Number, string Fingerprint, int Won, int[] Stars);

/// <summary>What is known of the stages from playing them. It is kept beside their texts, and star scores follow from it.</summary>
internal sealed class PlayedStages
{
    private const string Columns = "stage,fingerprint,won,star1,star2,star3";

    private readonly SortedDictionary<int, PlayedStage> stages = [];

    public static string Beside(string commonFile) => Path.Combine(Path.GetDirectoryName(commonFile)!, "played.csv");

    public static PlayedStages Read(string file)
    {
        var read = new PlayedStages();
        foreach (string line in File.ReadLines(file).Skip(1))
        {
            string[] cells = line.Split(',');
            int[] numbers = [.. cells.Skip(2).Prepend(cells[0]).Select(static cell => int.Parse(cell, CultureInfo.InvariantCulture))];
            read.Set(new(numbers[0], cells[1], numbers[1], numbers[2..]));
        }

        return read;
    }

    public PlayedStage? Find(int number) => stages.GetValueOrDefault(number);

    public void Set(PlayedStage stage) => stages[stage.Number] = stage;

    public void Save(string file) => File.WriteAllLines(file,
        stages.Values.Select(static stage =>
            string.Create(CultureInfo.InvariantCulture, $"{stage.Number},{stage.Fingerprint},{stage.Won},{string.Join(',', stage.Stars)}")).Prepend(Columns));
}
