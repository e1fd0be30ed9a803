using Brambello.Game.Core.Language;

namespace Brambello.ContentBuilder.Tests;

public sealed class LanguageTests
{
    /// <summary>A feature can be tried in English alone, but it isn't done that way.</summary>
    [Fact]
    public void Every_feature_speaks_every_language() => Assert.All(Directory.GetFiles(Path.Combine(RealContent.Folder, "texts"), "*.csv"),
        static file => Assert.Empty(LocailManager.CountryCodes.Except(File.ReadLines(file).First().Split(','))));
}
