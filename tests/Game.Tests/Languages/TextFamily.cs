using Brambello.Game.Daily.Quests;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Languages;

/// <summary>Texts among which a table or the code chooses: a label that shows one of them has to hold each of the others too.</summary>
/// <param name="Members">The texts in the language that is loaded, with "{0}" for what a sample fills in.</param>
internal sealed record TextFamily(string Name, string[] Members)
{
    /// <summary>All families, in the language that is loaded. A text that two of them hold, such as "Rainbow", counts for the first.</summary>
    public static TextFamily[] All() =>
    [
        Of("pieces that events collect", CollectedPieces.Select(static piece => Row<BlockData>(piece).name)),
        Of("item names", Rows<ItemTable>().Select(static item => item.name)),
        Of("item descriptions", Rows<ItemTable>().Select(static item => item.desc)),
        new("missions", [.. Rows<QuestTable>().Concat(Rows<QuestBaseTable>()).Select(static row => row.GetDescription(0)).Distinct()]),
        Of("help pages", Rows<TutorialPageTable>().Select(static page => page.desc)),
        Of("tutorial dialogues", Rows<TutorialStoryTable>().SelectMany(static story => story.stringArray ?? [])),
        Of("themes", Rows<WorldTable>().Select(static theme => theme.name)),
        Of("raid bosses", Rows<RaidBossTable>().Select(static boss => boss.name)),
        Of("mail titles", [2030001, 2030002, 2030003, 2030004, 2190003, 2190004, 2190005, 2190006, 2230000]),
        Of("remaining times", [1001000, 1001001, 1001002, 1001003]),
        Of("remaining times on two lines", [1001035, 1001036, 1001037, 1001038]),
        Of("past times", [1008013, 1008014, 1008015, 1008016]),
        Of("limits of offers", [1004003, 1004006, 1004007, 1004008]),
        Of("states of the hearts", [1004012, 1004013, 1004014]),
        Of("ways to join a guild", [1021004, 1021005]),
        Of("words of computer guilds", Enumerable.Range(ComputerWords.FirstText + 100, 100)),
        Of("second lines of a dialog", [100001102, 1020010]),
        Of("loading", [100000095, 100000125, 100000126]),
    ];

    private static IEnumerable<int> CollectedPieces =>
        Rows<EventTreasureTable>().Select(static chest => chest.index).Concat(Rows<EventNightShiftQuestTable>().SelectMany(static day => day.target ?? []));

    /// <summary>What a label would show with each member in the place of the one in its text; nothing when it shows none.</summary>
    public IEnumerable<string> VariantsOf(string shown)
    {
        foreach (string member in Members.OrderByDescending(static member => member.Length))
        {
            if (TextCatalogue.Find(member, shown) is not { } found)
                continue;

            var (before, after) = (shown[..found.Start], shown[found.End..]);
            if (IsFrame(before, after))
                return Members.Select(other => before + TextCatalogue.Filled(other) + after);
        }

        return [];
    }

    /// <summary>Nothing but a count, or a text such as "Last seen: {0}" that takes another one in.</summary>
    private static bool IsFrame(string before, string after) =>
        !(before + after).Any(static letter => char.IsLetter(letter) && letter != 'x')
        || ((int[])[1008012, 1022003]).Any(frame => GameTableManager.GetText(frame) == before + "{0}" + after);

    private static TextFamily Of(string name, IEnumerable<int> ids) =>
        new(name, [.. ids.Select(GameTableManager.GetText).Where(static text => text.Length > 0).Distinct()]);

    private static IEnumerable<T> Rows<T>() => TextCatalogue.Rows<T>();

    private static T Row<T>(int index) => GameTableManager.GetData<T>(index, out var row) ? row : throw new KeyNotFoundException($"{typeof(T).Name} {index}");
}
