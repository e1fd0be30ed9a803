namespace Brambello.Game.Core;

/// <summary>
/// Finds members of an enumeration by name or value. A decimal number counts as a name, also of a value that no member has. The game doesn't use most
/// of it yet.
/// </summary>
public static class EnumUtil
{
    public static bool TryParse<T>(string? text, bool ignoreCase, out T value) where T : struct, Enum
    {
        value = default;
        return text is not null && !text.Any(static c => c == ',' || char.IsWhiteSpace(c)) && Enum.TryParse(text, ignoreCase, out value);
    }

    public static bool TryParse<T>(string? text, out T value) where T : struct, Enum => TryParse(text, ignoreCase: true, out value);

    public static bool TryParse<T>(int value, out T member) where T : struct, Enum => Contains(value, out member);

    /// <summary>Whether a member has the value.</summary>
    public static bool Contains<T>(int value, out T member) where T : struct, Enum
    {
        member = (T)Enum.ToObject(typeof(T), value);
        if (Enum.IsDefined(member) && Convert.ToInt64(member) == value)
            return true;
        member = default;
        return false;
    }

    /// <summary>The member with the value, the default when none has it.</summary>
    public static T Parse<T>(int value) where T : struct, Enum => Contains(value, out T member) ? member : default;

    /// <exception cref="ArgumentException">The text names no member.</exception>
    public static T Parse<T>(string text, bool ignoreCase = true) where T : struct, Enum =>
        TryParse(text, ignoreCase, out T value) ? value : throw new ArgumentException($"{typeof(T).Name} has no \"{text}\".", nameof(text));
}
