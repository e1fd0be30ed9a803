using System.Diagnostics;
using Brambello.ContentBuilder;
using Brambello.ContentBuilder.Art;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Playing;

if (args is ["sheet", var description, var picture]) return ContactSheet.Save(description, picture);
if (args is ["stage", .. var which]) return StageReport.Print(Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../content")), which);
if (args is not [var contentFolder, var outputFolder])
{
    Console.Error.WriteLine("""
        ContentBuilder CONTENT_FOLDER OUTPUT_FOLDER
        ContentBuilder sheet ART_DESCRIPTION.xml OUT.png
        ContentBuilder stage [NUMBER or all] [TIMES]
        """);
    return 2;
}

var watch = Stopwatch.StartNew();
var problems = new Problems();
var content = new Content(Path.GetFullPath(contentFolder));
var packer = new Packer(Path.GetFullPath(outputFolder), content.Version);
packer.Pack(content.Jobs(), problems);

foreach (var problem in problems.Sorted()) Console.Error.WriteLine(problem);
if (problems.Any) return 1;
if (packer.JobsRun > 0) Console.WriteLine($"Content: {packer.JobsRun} files packed in {watch.Elapsed.TotalSeconds:0.0} s");
return 0;
