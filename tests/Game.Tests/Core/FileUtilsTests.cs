using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Tests.Core;

public sealed class FileUtilsTests : RunTest
{
    private sealed class Note
    {
        public string text = "";
    }

    private static readonly JsonRecords Records = new("Game", typeof(Note));

    [Fact]
    public void Assets_are_ascii_unless_they_begin_with_a_mark()
    {
        byte[] plain = Encoding.UTF8.GetBytes("""{"text": "é"}""");
        Run.Of<TextAssets>().FromArchives = path => path switch
        {
            "plain" => plain,
            "marked" => [.. Encoding.UTF8.Preamble, .. plain],
            _ => null,
        };
        Assert.Equal("??", FileUtils.LoadJsonFile<Note>("plain", Records)!.text);
        Assert.Equal("é", FileUtils.LoadJsonFile<Note>("marked", Records)!.text);
        Assert.Null(FileUtils.LoadJsonFile<Note>("missing", Records));
        Assert.Null(FileUtils.CreateStreamReader("/no/such/file", Encoding.UTF8, bundle: false));
    }

    [Fact]
    public void A_saved_file_ends_with_a_line()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string path = folder + "/new/note.json";
        FileUtils.SaveJsonFile(path, new Note { text = "a" }, Records);
        Assert.Equal("{\n    \"text\": \"a\"\n}\n", File.ReadAllText(path));
        Directory.Delete(folder, recursive: true);
    }
}
