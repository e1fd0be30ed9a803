namespace Brambello.Game.Social;

/// <summary>Made-up players for the gallery, with names that try a row: long, Korean, and full of markup.</summary>
internal static class SamplePlayers
{
    private const int FirstAvatar = 3001, Avatars = 6;

    private static readonly string[] names = ["Juniper", "Mossy", "[b]Pip[/b]", "도토리", "WilhelminaWoolly", "Clover", "Otto", "Hazel", "Fennel", "Biscuit"];

    public static string Name(int number) => names[number % names.Length];

    public static short Avatar(int number) => (short)(FirstAvatar + number % Avatars);
}
