using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State.Sync;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Online;

/// <summary>A player plays on while everything fails at random. When all is well again, nothing is lost and nothing doubled.</summary>
public sealed class FaultHistoryTests : OnlineTest
{
    private const int Diamond = 6, Gold = 10, Hammer = 9010, BeforeFirstStage = 10000, Rounds = 5;

    /// <summary>From some write on the game is dead: nothing that it does reaches the disk or the server.</summary>
    private sealed class MortalDisk(Action onDeath) : TestGame.QuickDisk
    {
        public int WritesLeft { get; set; } = int.MaxValue;

        public bool IsDead => WritesLeft < 0;

        protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs)
        {
            if (Lives()) base.Replace(path, bytes, survivesPowerCut, keptAs);
        }

        public override void Delete(string path)
        {
            if (Lives()) base.Delete(path);
        }

        private bool Lives()
        {
            if (--WritesLeft == -1) onDeath();
            return !IsDead;
        }
    }

    private readonly TestGame game;
    private Random random = new();
    private MortalDisk disk = null!;
    private TestLink? stalled;
    private bool storeFails;
    private int savedStage, mailsSent;

    public FaultHistoryTests() => game = NewGame();

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, 24)];

    [Fact(Explicit = true)]
    public void Many_more_histories_end_as_well() => Assert.All(Enumerable.Range(0, 400), static seed =>
    {
        using var history = new FaultHistoryTests();
        history.Progress_and_mail_count_exactly_once(seed);
    });

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Progress_and_mail_count_exactly_once(int seed)
    {
        random = new(seed);
        bool losesStore = seed % 3 == 0;
        Restart();
        WatchStore();
        Server.OnRequest = Misbehave;
        for (int round = 0; round < Rounds; round++)
        {
            foreach (var step in (Action[])[LogInIfOut, Win, game.Upload, TradeHammer, SendMail, CollectMail, game.Upload]) Play(step);
            if (!losesStore || random.Next(3) > 0) continue;
            Server.LoseStore();
            WatchStore();
        }
        Heal();

        int stage = Store.Stages.GetBestClearStageNormal();
        Assert.InRange(stage, savedStage, BeforeFirstStage + Rounds);
        Assert.Equal(500 + 10 * Math.Max(stage - BeforeFirstStage, 0), Store.Purse.GetGoldCount());

        // Each mail is a digit of its own. Mail that only the server held goes with its store.
        string paid = ((Store.Purse.GetDiamondCount() - 50) / 100).ToString($"D{Rounds}");
        Assert.Matches(losesStore ? "^[01]+$" : $"^0*1{{{mailsSent}}}$", paid);
        Assert.Equal(Sections(FullUpload.Of(Store.GameCache)), Sections(Server.Core.States.Find(game.Key)!));
        Assert.False(UIIndicator.IsIndicate() || Accounts.IsRetryLogging || Web.IsRequestConnected());
    }

    private static string Sections(PlayerState state) =>
        $"{state.gold.gold} {state.diamond.diamond} {state.star.finalStage} {string.Join(',', state.item.items.Select(static i => (i.itemId, i.quantity)))}";

    private void WatchStore() => Server.Core.States.Uploaded += (_, _) =>
    {
        if (storeFails) throw new IOException("The disk is full.");
    };

    private void Misbehave(TestLink link, string request)
    {
        int fault = random.Next(14);
        storeFails = fault == 0;
        if (fault == 1) link.Cut();
        else if (fault is 2 or 3) link.LoseReply();
        else if (fault == 4) (stalled = link).IsStalled = true;
        else if (fault == 5) disk.WritesLeft = Math.Min(disk.WritesLeft, random.Next(4));
    }

    private void Play(Action step)
    {
        if (random.Next(12) == 0) disk.WritesLeft = Math.Min(disk.WritesLeft, random.Next(3));
        step();
        Clock.Now += random.Next(2);
        stalled?.IsStalled = false;
        game.Seconds(random.Next(3) * 2);
        if (disk.IsDead) Restart();
    }

    private void Restart()
    {
        Server.IsDown = false;
        game.Start(disk = new(() =>
        {
            Server.IsDown = true;
            game.Link.Cut();
        }));
    }

    private void Heal()
    {
        Server.OnRequest = null;
        storeFails = false;
        stalled?.IsStalled = false;
        disk.WritesLeft = int.MaxValue;
        game.Seconds(10);
        if (!GameAccountManager.IsLogging()) Assert.Equal(AuthErrorCode.SUCCESS, game.LogIn());
        CollectMail();
        game.Upload();
        game.Upload();
    }

    private void LogInIfOut()
    {
        if (GameAccountManager.IsLogout()) game.LogIn();
    }

    private void Win()
    {
        int stage = Math.Max((int)Store.Stages.GetBestClearStageNormal(), BeforeFirstStage) + 1;
        Store.Stages.SetFinalStage(stage);
        Store.Items.AddItem(Gold, 10);
        Store.WriteGameCaching(changeId: true);
        if (!disk.IsDead) savedStage = stage;
    }

    /// <summary>The count goes up and down, so it often is what it was at the last sync.</summary>
    private void TradeHammer()
    {
        Store.Items.AddItem(Hammer, Store.Items.GetItemCount(Hammer) > 2 ? -1 : 1);
        Store.WriteGameCaching(changeId: true);
    }

    private void SendMail()
    {
        if (Server.Core.Accounts.Find(game.Key) is null) return;
        Server.Core.Mailbox.SendGoods(game.Key, Diamond, 100 * (int)Math.Pow(10, mailsSent++), title: 0);
    }

    private void CollectMail()
    {
        if (!Web.RequestMailList(null)) return;
        game.Until(static () => !Web.IsRequestConnected());
        Web.RequestMailOpen(Store.Mails.GetMailList().FindAll(static mail => mail.itemId == Diamond), null);
        game.Until(static () => !Web.IsRequestConnected());
    }
}
