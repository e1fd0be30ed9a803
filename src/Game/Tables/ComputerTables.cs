namespace Brambello.Game.Tables;

/// <summary>A computer player of the server. Its index is its account's key.</summary>
public struct ComputerPlayerTable
{
    public const string File = "computer_players.csv";

    /// <summary>Their keys lie below this one, and those of people far above.</summary>
    public const int KeyLimit = 1000;
    public const int MostZeal = 100;

    public int index;
    public string name;
    public short avatar;

    /// <summary>The id of the best stage that it has won.</summary>
    public short stage;

    /// <summary>A row of <see cref="ComputerGuildTable"/>, or 0. The first player of a guild leads it.</summary>
    public int guild;

    /// <summary>How hard it plays for the rankings, up to <see cref="MostZeal"/>.</summary>
    public int zeal;

    /// <summary>A code of two letters.</summary>
    public string country;
}

/// <summary>A guild of computer players, as it is founded.</summary>
public struct ComputerGuildTable
{
    public const string File = "computer_guilds.csv";

    public int index;
    public string name;

    /// <summary>Ids of texts, which are stored in place of the words.</summary>
    public string memo, notice;

    public int badge, joinLv;
    public short joinType, language;
}

/// <summary>Something that computer players say in a chat.</summary>
public struct ComputerLineTable
{
    public const string File = "computer_lines.csv";

    public int index;

    /// <summary>The id of a text, which is stored in place of the words.</summary>
    public string text;
}
