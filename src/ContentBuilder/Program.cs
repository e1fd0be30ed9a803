using System.Diagnostics;
using Brambello.ContentBuilder;
using Brambello.ContentBuilder.Art;
using Brambello.ContentBuilder.Checks;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Playing;
using Brambello.ContentBuilder.Sounds;
using Brambello.Engine.Files;

if (args is ["sheet", var description, var picture])
    return ContactSheet.Save(description, picture);
if (args is ["sound", var text, var wave])
    return WaveFile.Save(text, wave);
if (args is ["stage", .. var words])
    return Measure(words);
if (args is [var contentFolder, var outputFolder])
    return Pack(contentFolder, outputFolder) ? 0 : 1;

Console.Error.WriteLine($"""
    ContentBuilder CONTENT_FOLDER OUTPUT_FOLDER
    ContentBuilder sheet ART_DESCRIPTION.xml OUT.png
    ContentBuilder sound SOUND.txt OUT.wav
    {ReportOptions.Usage}
    """);
return 2;

static int Measure(string[] words)
{
    ReportOptions options;
    try
    {
        options = ReportOptions.Parse(words);
    }
    catch (ArgumentException e)
    {
        Console.Error.WriteLine(e.Message);
        return 2;
    }

    string root = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../.."));
    var (content, packed) = (Path.Combine(root, "content"), Path.Combine(root, "artifacts/content"));
    return Pack(content, packed) ? new StageReport(content, packed, options).Print() : 1;
}

static bool Pack(string contentFolder, string outputFolder)
{
    var watch = Stopwatch.StartNew();
    var problems = new Problems();
    // Some mistakes name their file by its full path. With one way to write it, those of a file stand together, each once.
    contentFolder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(contentFolder));
    var content = new Content(contentFolder);
    var packer = new ContentPacker(Path.GetFullPath(outputFolder), content.Version)
    {
        Check = new ContentCheck(contentFolder).Check,
        CheckStamp = ContentCheck.Stamp,
    };
    using (TakeTurn(outputFolder))
        packer.Pack(content.Jobs(), problems);

    foreach (var problem in problems.Sorted())
        Console.Error.WriteLine(problem);
    if (!problems.Any && packer.JobsRun > 0)
        Console.WriteLine($"Content: {packer.JobsRun} files packed in {watch.Elapsed.TotalSeconds:0.0} s");
    return !problems.Any;
}

// Two builds at once would write the same files.
static FileStream TakeTurn(string outputFolder)
{
    string path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(outputFolder)) + ".lock";
    FileStream? turn;
    while ((turn = FileLock.TryTake(path)) is null)
        Thread.Sleep(100);
    return turn;
}
