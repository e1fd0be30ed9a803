using System.Collections;
using System.Text;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Tables;

/// <summary>A run whose tables are written in the test: archive tables under their name, built-in ones behind "built-in/".</summary>
public abstract class TableFixture : RunTest
{
    protected Dictionary<string, string> Files { get; } = [];
    protected static GameTableManager Tables => GameTableManager.Instance;
    protected static IEnumerable<string> Logged => Log.Entries.Select(entry => entry.Text);

    protected TableFixture()
    {
        Run.Of<TextAssets>().FromArchives = path => Find(path.Replace("tables/", ""));
        Run.Of<TextAssets>().BuiltIn = path => Find(path.Replace("tables/", "built-in/"));
    }

    private byte[]? Find(string name) => Files.TryGetValue(name, out string? text) ? Encoding.UTF8.GetBytes(text) : null;

    /// <summary>Plays a load to its end and counts its frames.</summary>
    protected static int Play(IEnumerable load) => load.Cast<object?>().Count();
}
