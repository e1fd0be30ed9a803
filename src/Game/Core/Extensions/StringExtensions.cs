using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core.Extensions;

/// <summary>
/// Tests and conversions of texts that may be missing. A number that can't be read is logged and counts as 0. The game doesn't use most of it yet.
/// </summary>
public static partial class StringExtensions
{
    private const NumberStyles Whole = NumberStyles.Integer, Fraction = NumberStyles.Float | NumberStyles.AllowThousands;

    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    public static bool IsLowerEquals([NotNullWhen(true)] this string? a, [NotNullWhen(true)] string? b) =>
        !a.IsNullOrEmpty() && !b.IsNullOrEmpty() && a.ToLowerInvariant() == b.ToLowerInvariant();

    public static bool IsAlphaNumeric([NotNullWhen(true)] this string? text) => !text.IsNullOrEmpty() && Latin().IsMatch(text);

    public static bool IsAlphaNumericKorean([NotNullWhen(true)] this string? text) => !text.IsNullOrEmpty() && LatinOrHangul().IsMatch(text);

    /// <summary>Returns -1 for an empty text, where the other conversions return 0.</summary>
    public static int ToInt(this string? text) => text.IsNullOrEmpty() ? -1 : Parse<int>(text, Whole);

    public static byte ToByte(this string? text) => Parse<byte>(text, Whole);

    public static uint ToUint(this string? text) => Parse<uint>(text, Whole);

    public static long ToLong(this string? text) => Parse<long>(text, Whole);

    public static ulong ToULong(this string? text) => Parse<ulong>(text, Whole);

    public static float ToFloat(this string? text) => Parse<float>(text, Fraction);

    public static double ToDouble(this string? text) => Parse<double>(text, Fraction);

    /// <summary>Returns the member of this name in any letter case, the default for any other text.</summary>
    public static T ToEnum<T>(this string? text) where T : struct, Enum => EnumUtil.TryParse(text, out T value) ? value : default;

    /// <summary>The numbers between the separators; without any, each character is a number.</summary>
    public static List<byte> ToByteList(this string? text, params char[]? separators)
    {
        if (text.IsNullOrEmpty())
            return [];

        text = text.Trim();
        return separators.IsNullOrEmpty()
            ? [.. text.Select(digit => digit.ToString().ToByte())]
            : [.. text.Split(separators).Select(ToByte)];
    }

    /// <summary>Writes "HelloWorld" as "Hello world".</summary>
    public static string ToDisplayCamelCase(this string text)
    {
        var words = new StringBuilder().Append(text[0]);
        foreach (char c in text.AsSpan(1))
        {
            if (char.IsUpper(c))
                words.Append(' ');
            words.Append(char.ToLowerInvariant(c));
        }

        return words.ToString();
    }

    public static string ToStringBuilder(this string text, params object?[] values) => Text.StringBuild(text, values);

    /// <summary>The text in colour mark-up, always opaque.</summary>
    public static string ToColorTag(this string? text, Color color) => text.IsNullOrEmpty()
        ? "EmptyException"
        : $"<color=#{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}FF>{text}</color>";

    /// <summary>The address with the game's version as its query, empty when the setting has no address.</summary>
    public static string GetApplicationVersionURL(this string address, string? settingAddress) =>
        settingAddress.IsNullOrEmpty() ? "" : $"{address}?cversion={AppInfo.Instance.Version}";

    private static T Parse<T>(string? text, NumberStyles style, [CallerMemberName] string operation = "") where T : struct, INumberBase<T>
    {
        if (text.IsNullOrEmpty())
            return T.Zero;
        if (T.TryParse(text, style, CultureInfo.InvariantCulture, out var value) && T.IsFinite(value))
            return value;
        Log.Error($"StringExtension.{operation}() : {text} Parsing Error!");
        return T.Zero;
    }

    [GeneratedRegex(@"^[a-zA-Z0-9]*\z")]
    private static partial Regex Latin();

    [GeneratedRegex(@"^[a-zA-Z0-9가-힣]*\z")]
    private static partial Regex LatinOrHangul();
}
