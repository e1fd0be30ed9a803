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

    /// <exception cref="StageException">A line can't be read, as after a merge.</exception>
    public static PlayedStages Read(string file)
    {
        var read = new PlayedStages();
        foreach (var (index, line) in File.ReadLines(file).Index().Skip(1))
        {
            var row = new Entry(file, index + 1, line.Replace(',', ' '));
            read.Set(new(row.Number(0), row.Word(1), Won: row.Number(2), Stars: [row.Number(3), row.Number(4), row.Number(5)]));
        }

        return read;
    }

    public PlayedStage? Find(int number) => stages.GetValueOrDefault(number);

    public void Set(PlayedStage stage) => stages[stage.Number] = stage;

    public void Save(string file) => File.WriteAllLines(file,
        stages.Values.Select(static stage =>
            string.Create(CultureInfo.InvariantCulture, $"{stage.Number},{stage.Fingerprint},{stage.Won},{string.Join(',', stage.Stars)}")).Prepend(Columns));
}
