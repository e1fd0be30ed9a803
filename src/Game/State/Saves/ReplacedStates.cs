using System.Globalization;

namespace Brambello.Game.State.Saves;

/// <summary>Copies of the states that a sync has replaced. The game never reads one back, but a player who misses something still has it.</summary>
public static class ReplacedStates
{
    /// <summary>How many of the newest copies stay.</summary>
    private const int Kept = 5;

    private const string Stem = "pinfo.json.replaced";

    private static string Folder => Path.GetDirectoryName(GameCacheFile.GetCachingPath(Stem))!;

    /// <summary>Keeps a copy of the state; false when it can't be written. The newest few stay, and the one that has come furthest.</summary>
    public static bool Add(GamePlayFile state)
    {
        var earlier = Find();
        int number = earlier.Count > 0 ? earlier[0] + 1 : 1;
        if (!state.WriteCopy(NameOf(number)))
            return false;
        Prune([number, .. earlier]);
        return true;
    }

    /// <summary>Removes all that an account has left here, and what can't be read.</summary>
    public static void RemoveAll(long userKey)
    {
        if (userKey == 0)
            return;

        foreach (int number in Find())
            if (Read(number)?.IsEqualUser(userKey) != false)
                Delete(number);
    }

    private static void Prune(List<int> numbers)
    {
        if (numbers.Count <= Kept)
            return;

        int furthest = numbers.MaxBy(static number =>
            Read(number) is { } state ? (state.stageCache.final, state.inventoryCache.pice.saves) : default);
        foreach (int number in numbers.Skip(Kept))
            if (number != furthest)
                Delete(number);
    }

    /// <summary>The numbers of all copies, the newest first.</summary>
    private static List<int> Find()
    {
        if (!Directory.Exists(Folder))
            return [];

        List<int> numbers = [];
        foreach (string file in Directory.EnumerateFiles(Folder, Stem + "*"))
            if (int.TryParse(Path.GetFileName(file).AsSpan(Stem.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int number))
                numbers.Add(number);
        numbers.Sort(static (a, b) => b.CompareTo(a));
        return numbers;
    }

    private static GamePlayFile? Read(int number) => GameCacheFile.Peek<GamePlayFile>(NameOf(number));

    private static void Delete(int number) => GameCacheFile.TryDelete(NameOf(number));

    private static string NameOf(int number) => Stem + number.ToString(CultureInfo.InvariantCulture);
}
