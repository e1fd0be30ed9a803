using Brambello.Engine.Hosting;
using Brambello.Game.Account.Login;
using Brambello.Game.Flow;
using Brambello.Game.Lobby;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Economy;

/// <summary>A player's days, from a new account until every stage is won and every theme built, and on. The game is started anew each morning.</summary>
public sealed class Life
{
    private const int Hour = 3600, Day = 24 * Hour, MostDays = 100;

    private readonly SetClock clock;
    private readonly int seed;
    private readonly StageRound stages;
    private readonly WorldRound world;
    private readonly DailyRound daily;
    private readonly Shopping shopping;
    private readonly long firstMidnight;

    /// <param name="clock">Stands at the midnight before the first day.</param>
    public Life(TestGame game, SetClock clock, Habits habits, int seed)
    {
        this.clock = clock;
        firstMidnight = clock.Now;
        this.seed = seed;
        Player = new(habits, new(game, clock));
        stages = new(Player);
        world = new(Player);
        daily = new(Player);
        shopping = new(Player);
        Events = new(Player);
    }

    public Player Player { get; }
    public EventRound Events { get; }
    public List<LogEntry> Errors { get; } = [];

    private Hand Hand => Player.Hand;

    private Diary Diary => Player.Diary;

    private bool IsOver => Diary.Days >= Player.Habits.LeastDays && StageRound.HasWonAll && WorldRound.NextTheme is null;

    /// <summary>Lives until there is nothing new.</summary>
    public void Live()
    {
        do
        {
            Assert.True(Diary.Days < MostDays, $"The player never gets to the end: {Diary}");
            LiveDay();
        }
        while (!IsOver);
    }

    /// <summary>Goes on with what comes anew each day and week.</summary>
    public void LiveOn(int days)
    {
        for (; days > 0; days--)
            LiveDay();
    }

    /// <summary>Starts the game and goes to the lobby, through all that it shows on the way.</summary>
    private void StartGame()
    {
        Hand.StartGame(seed * MostDays + Diary.Days);
        Log.Sink = entry =>
        {
            if (entry.Level == LogLevel.Error)
                Errors.Add(entry);
        };

        Hand.Until(static () => GameSceneManager.IsInstance() && GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LoginScene);
        Hand.Await<UIWindowLogin>().OnAccountLoginClick();
        Hand.Until(static () => Hand.Shown<UIWindowLobby>() is not null);

        if (Diary.Days == 0)
            Player.Book(Source.Start);
        Assert.True(Player.Ledger.IsBalanced, $"Goods came or went in the night before day {Diary.Days + 1}.");

        Hand.Until(UIWindowLoading.IsEnded);
        Hand.BackToLobby();
        Player.Book(Source.Gifts);
    }

    private void LiveDay()
    {
        long midnight = firstMidnight + Diary.Days * Day;
        foreach (var (sitting, (hour, tries)) in Player.Habits.Sittings.Index())
        {
            clock.Now = Math.Max(clock.Now, midnight + hour * Hour);
            if (sitting == 0)
                StartGame();
            Play(tries);
            if (UIUtils.IsNoticeLobbyOpen())
                ClaimAndShop(isLastSitting: sitting == Player.Habits.Sittings.Length - 1);
        }

        Diary.Days++;
        Assert.Empty(Errors);
    }

    private void Play(int tries)
    {
        Hand.BackToLobby();
        world.Build();
        for (; tries > 0 && StageRound.HasStageToPlay; tries--)
        {
            if (!shopping.FindHeart())
            {
                Diary.SittingsOutOfHearts++;
                return;
            }

            bool isWon = stages.Play();
            world.TendAnimals();
            if (world.Build() && isWon)
                Diary.WinsThatBuilt++;
        }

        Diary.TriesWithoutStage += tries;
    }

    private void ClaimAndShop(bool isLastSitting)
    {
        daily.ClaimMissions();
        Events.Visit();
        shopping.TakeFreeOffers();
        if (isLastSitting)
        {
            daily.ClaimPass();
            daily.ReadMail();
            daily.DrawAvatar();
        }

        shopping.BuyWhatIsWorthIt(clock.GetUtcNow().Day);
        world.TendAnimals();
    }
}
