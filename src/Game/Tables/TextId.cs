namespace Brambello.Game.Tables;

/// <summary>The texts that several classes show, for <see cref="GameTableManager.GetText"/>. A text that one class shows has its id there.</summary>
public static class TextId
{
    // Dialogs.
    public const int Notice = 100000099, Confirm = 100000079, No = 100000170, PleaseWait = 100000095, QuitQuestion = 100000089;
    public const int Unavailable = 1200061, NothingToCollect = 1001019, RewardCollected = 1019066, SentByMail = 1200033;
    public const int GiftInMailbox = 1017002, UseItem = 1200005, NotAllowed = 1021117, LowStorage = 100001102;

    // The connection.
    public const int NetworkError = 100000094, ConnectionTrouble = 100000146, TryAgain = 100000145;
    public const int NoConnection = 100000168, RetryQuestion = 100000169, Retry = 100000171;
    public const int OfflineExplained = 100000173, OfflineReminder = 100000164;

    // Hearts and offers.
    public const int Full = 1003012, TooManyHearts = 1004028, Bought = 1004023, LeftOnce = 1004003, LeftToday = 1004006;

    // Stages, themes and events.
    public const int Stage = 1019114, Step = 1019010, BoosterStep = 1019040;
    public const int ThemeComplete = 1022003, ChallengeOver = 1020007, ChallengeOpen = 1020009, ChallengeRules = 1020010;
    public const int EventNotRunning = 1019036, BombEvent = 1019008, BombLoss = 1019006;

    // Friends and guilds.
    public const int FriendListIsFull = 1008018, CannotBeAdded = 1008019, HeartIsSentToday = 1008044;
    public const int AskToExpel = 1021029, HasOtherMembers = 1021115;
}
