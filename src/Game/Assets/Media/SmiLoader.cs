using System.Globalization;
using System.Text;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;

namespace Brambello.Game.Assets.Media;

/// <summary>Reads the subtitles of a film: SAMI files, of which it knows what the game's own ones use.</summary>
public static class SmiLoader
{
    private const string TopMark = "an8}", TopColor = "[00ffff]";

    /// <summary>Reads subtitles that are built into the game, in the player's language; returns null when there are none.</summary>
    public static List<SubtitleSMI>? OpenFromResourceSMI(string? fileName) =>
        GetPath(fileName, isBundle: false) is { } path && ResourcesManager.Load<byte[]>(ResourceUtils.GetSubtitlesDataPath(path), bundle: false) is { } bytes
            ? SMIParsing(new StreamReader(new MemoryStream(bytes)))
            : null;

    /// <summary>Reads subtitles from the archives, in the player's language; returns null when there are none.</summary>
    public static List<SubtitleSMI>? OpenFromBundleSMI(string? fileName) =>
        GetPath(fileName, isBundle: true) is { } path
        && FileUtils.CreateStreamReader(ResourceUtils.GetSubtitlesDataPath(path), Encoding.UTF8, bundle: true) is { } reader
            ? SMIParsing(reader)
            : null;

    public static string? GetPath(string? fileName, bool isBundle)
    {
        if (fileName.IsNullOrEmpty() || GameConfiguration.Load() is not { } configuration)
            return null;

        string[] folders = configuration.SubtitlesPath;
        int language = GetLanguageCodeIndex(isBundle);
        return folders.IsInOfRange(language) ? $"{folders[language]}/{fileName}" : null;
    }

    /// <summary>Returns the index of the player's language among the subtitle folders, -1 for none.</summary>
    public static int GetLanguageCodeIndex(bool isBundle) => LocailManager.Instance.GetLanguageCode() switch
    {
        LanguageType.Korean when !isBundle => 0,
        LanguageType.English => 1,
        LanguageType.Spanish => 2,
        LanguageType.ChineseTraditional => 3,
        LanguageType.ChineseSimplified => 4,
        LanguageType.Portuguese => 5,
        _ => -1,
    };

    /// <summary>Reads the subtitles and closes the reader. Returns null when there are none.</summary>
    public static List<SubtitleSMI>? SMIParsing(TextReader reader)
    {
        using var file = reader;
        if (file.ReadLine() != "<SAMI>")
            return null;

        string? line;
        do
            line = file.ReadLine();
        while (line is not (null or "<BODY>"));
        return line is null ? null : ReadBody(file);
    }

    private static List<SubtitleSMI> ReadBody(TextReader file)
    {
        var subtitles = new List<SubtitleSMI>();
        string? line = file.ReadLine();
        while (line is not null && !line.Contains("</BODY>"))
        {
            int end = line.IndexOf('>');
            if (end < 0 || !line.Contains("<SYNC"))
            {
                line = file.ReadLine();
                continue;
            }

            string[] tag = line[..end].Replace("<", "").Split('=');
            line = line[(end + 1)..];
            if (tag.Length < 2)
                continue;

            _ = long.TryParse(tag[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out long time);
            string text = ReadText(file, ref line);
            subtitles.Add(new(text.Contains(TopMark) ? (short)1 : (short)0, time, ToMarkup(text)));
        }

        return subtitles;
    }

    /// <summary>Reads the lines of one text. Afterwards <paramref name="line"/> is the line that ended it.</summary>
    private static string ReadText(TextReader file, ref string? line)
    {
        var text = new StringBuilder();
        line = WithoutParagraph(line!);
        while (line is not null && !line.Contains("</BODY>"))
        {
            bool comment = line.Contains("<!");
            if (!comment && line.Contains("<SYNC"))
                break;

            if (!comment)
                text.Append(line);
            line = file.ReadLine();
        }

        return text.ToString();
    }

    /// <summary>Drops a first tag that names a class.</summary>
    private static string WithoutParagraph(string line)
    {
        int end = line.IndexOf('>') + 1;
        return line.AsSpan(0, end).Contains("Class", StringComparison.Ordinal) ? line[end..] : line;
    }

    /// <summary>Converts a text to the markup of labels: font tags are dropped, and tags that labels don't know stay visible.</summary>
    private static string ToMarkup(string text)
    {
        var markup = new StringBuilder(text.Contains(TopMark) ? TopColor : "");
        foreach (string piece in text.Replace("<br>", "\n").Replace("</font>", "").Replace("&nbsp;", "").Split('>'))
            if (!piece.Contains("<font"))
                markup.Append(piece.Replace('<', '['));
        return markup.ToString();
    }
}
