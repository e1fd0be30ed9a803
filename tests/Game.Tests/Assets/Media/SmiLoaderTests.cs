using Brambello.Game.Assets.Media;
using Brambello.Game.Core.Language;

namespace Brambello.Game.Tests.Assets.Media;

public sealed class SmiLoaderTests : AssetTest
{
    private static string? Read(string body) => Parse("<SAMI>\n<HEAD>\n<BODY>\n" + body);

    /// <summary>Returns the place, time and text of each subtitle.</summary>
    private static string? Parse(string file) =>
        SmiLoader.SMIParsing(new StringReader(file)) is { } found ? string.Join('|', found.Select(s => $"{s.mPosType} {s.mFrame} {s.mContext}")) : null;

    [Theory]
    [InlineData("<SYNC Start=1000><P Class=KRCC>\nHello<br>World\n<SYNC Start=3000><P Class=KRCC>&nbsp;\n</BODY>", "0 1000 Hello\nWorld|0 3000 ")]
    [InlineData("<SYNC Start=1000 End=2000><P Class=A>Hi", "0 0 Hi")]
    [InlineData("<SYNC Start= 12 ><P Class=A>{\\an8}Hi", "1 12 [00ffff]{\\an8}Hi")]
    [InlineData("<SYNC Start=1><P Class=A>one\n<!-- x <SYNC -->\n two\n</BODY>\n<SYNC Start=2>no", "0 1 one two")]
    [InlineData("<SYNC Start=500><P>Hi", "0 500 [PHi")]
    [InlineData("<SYNC Start=5><P Class=A><font color=\"red\">Hi</font> you", "0 5 Hi you")]
    [InlineData("<SYNC Start=5><SYNC Start=6><P Class=A>Hi", "0 5 |0 6 Hi")]
    [InlineData("<SYNC>lost\n<SYNC Start=7\n<SYNC Start=8>Class", "0 8 Class")]
    [InlineData("", "")]
    public void Reads_what_the_game_s_files_use(string body, string expected) => Assert.Equal(expected, Read(body));

    [Theory]
    [InlineData("")]
    [InlineData("<sami>\n<BODY>\n<SYNC Start=1>x")]
    [InlineData("<SAMI>\n<HEAD>\n<SYNC Start=1>x")]
    public void Anything_else_is_no_subtitles(string file) => Assert.Null(Parse(file));

    [Theory]
    [InlineData(LanguageType.Korean, "built-in 0", null)]
    [InlineData(LanguageType.English, "built-in 1", "archive 1")]
    [InlineData(LanguageType.Japanese, null, null)]
    [InlineData(LanguageType.Portuguese, null, null)] // the configuration names no folder for it
    public void The_language_chooses_the_folder(LanguageType language, string? builtIn, string? archive)
    {
        const string Film = "\uFEFF<SAMI>\n<BODY>\n<SYNC Start=1>";
        OpenBuiltIn(("game_conf", "{\"mSubtitlesPath\":\"kr,en\"}"), ("subtitles/kr/film", Film + "built-in 0"), ("subtitles/en/film", Film + "built-in 1"));
        Pack("subtitles", ("subtitles/kr/film.smi", Film + "archive 0"), ("subtitles/en/film.smi", Film + "archive 1"));
        Bundles.LoadFileAssetBundle("subtitles");
        LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);
        Assert.Equal(builtIn, SmiLoader.OpenFromResourceSMI("film.smi")?[0].mContext);
        Assert.Equal(archive, SmiLoader.OpenFromBundleSMI("film.smi")?[0].mContext);
        Assert.Null(SmiLoader.OpenFromBundleSMI(""));
    }
}
