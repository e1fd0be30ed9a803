using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State.Saves;
using Brambello.Game.State.Sync;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.State.Sync;

/// <summary>A player plays on while everything fails at random. When all is well again, nothing is lost and nothing doubled.</summary>
public sealed class FaultHistoryTests : OnlineTest
{
    private const int Heart = 5, Diamond = 6, Gold = 10, Hammer = 9010, BeforeFirstStage = 10000, LastStage = 10150, Rounds = 6;

    /// <summary>Each mail brings this much times a power of ten, so it is a digit of its own in the player's goods.</summary>
    private const int MailUnit = 1000;

    /// <summary>Hearts above the limit would vanish, so the player owes this many before opening any mail.</summary>
    private const int HeartDebt = 1_000_000_000;

    /// <summary>From some write on the game is dead: nothing that it does reaches the disk or the server.</summary>
    private sealed class MortalDisk(Action onDeath) : TestGame.QuickDisk
    {
        public int WritesLeft { get; set; } = int.MaxValue;

        public bool IsDead => WritesLeft < 0;

        protected override void Replace(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut, string? keptAs)
        {
            if (Lives())
                base.Replace(path, bytes, survivesPowerCut, keptAs);
        }

        public override void Delete(string path)
        {
            if (Lives())
                base.Delete(path);
        }

        private bool Lives()
        {
            if (--WritesLeft == -1)
                onDeath();
            return !IsDead;
        }
    }

    private sealed class Device(TestGame game)
    {
        public TestGame Game => game;

        public MortalDisk Disk { get; set; } = null!;

        /// <summary>The highest win that has reached its disk.</summary>
        public int SavedStage { get; set; }
    }

    private readonly List<Device> devices = [];
    private Device device = null!;
    private Random random = new();
    private TestLink? stalled;
    private bool storeFails, hasLostStore, hasWonAll, sharesSaves;
    private int mailsSent;

    /// <summary>The account may not end below this stage.</summary>
    private int safeStage;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, 24)];

    private static int Stage => Store.GameCache.stageCache.final;

    private static (int Stage, int Saves) Reach => (Stage, Store.GameCache.inventoryCache.pice.saves);

    private TestGame Game => device.Game;

    [Fact(Explicit = true)]
    public void Many_more_histories_end_as_well() => Assert.All(Enumerable.Range(0, 400), static seed =>
    {
        using (var alone = new FaultHistoryTests())
            alone.Progress_and_mail_count_exactly_once(seed);
        using (var shared = new FaultHistoryTests())
            shared.Two_devices_end_with_one_state_and_keep_what_it_replaced(seed);
        using var copied = new FaultHistoryTests();
        copied.Two_machines_with_one_device_id_end_with_the_state_that_has_come_furthest(seed);
    });

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Progress_and_mail_count_exactly_once(int seed)
    {
        AddDevice();
        Live(seed);
        Heal();
        Assert.InRange(Stage, device.SavedStage, BeforeFirstStage + Rounds);
        AssertWhole();
    }

    /// <summary>Wins that one device has not uploaded give way when the other takes the account, and deleted saves take theirs along.</summary>
    [Theory]
    [MemberData(nameof(Seeds))]
    public void Two_devices_end_with_one_state_and_keep_what_it_replaced(int seed)
    {
        var identity = new AuthUserInfo(LoginType.GooglePlay, new('g', 40));
        AddDevice();
        Game.LogIn();
        Game.Await<AuthErrorCode>(done => Accounts.RequestAccountLink(identity, done));
        AddDevice();
        Game.LogIn();
        Game.Await<bool>(done => Accounts.RequestAccountLoginWithLink(identity, null, done));
        Game.LogIn();
        Live(seed);

        // The first turn brings whatever a device still holds to the server, and the second the outcome to the device.
        devices.ForEach(TurnToAndHeal);
        foreach (var each in devices)
        {
            TurnToAndHeal(each);
            Assert.InRange(Stage, safeStage, BeforeFirstStage + Rounds);
            Assert.InRange(each.SavedStage, 0, StagesSetAside().Append(Stage).Max());
            AssertWhole();
        }
    }

    /// <summary>Their player has copied the data folder. Some have won all stages and go on with other things.</summary>
    [Theory]
    [MemberData(nameof(Seeds))]
    public void Two_machines_with_one_device_id_end_with_the_state_that_has_come_furthest(int seed)
    {
        AddDevice();
        Game.LogIn();
        string id = Game.Folder + "/device";
        AddDevice();
        File.Copy(id, Game.Folder + "/device", overwrite: true);
        Restart();
        Game.LogIn();
        (sharesSaves, hasWonAll) = (true, seed % 2 == 1);
        Live(seed);

        var furthest = devices.Max(each =>
        {
            device = each;
            Restart();
            return Store.Sync.SyncedStore != 0 ? Reach : default;
        });
        devices.ForEach(TurnToAndHeal);
        foreach (var each in devices)
        {
            TurnToAndHeal(each);
            Assert.InRange(Reach, furthest, (int.MaxValue, 0));
            Assert.Equal(Store.GameCache.inventoryCache.pice.saves, Server.Core.States.Find(Game.Key)!.star.saves);
        }
    }

    private static string Sections(PlayerState state) => string.Join(' ',
        state.gold.gold, state.diamond.diamond, state.heart.heart, state.star.finalStage,
        string.Join(',', state.item.items.Select(static item => (item.itemId, item.quantity))));

    private static IEnumerable<int> StagesSetAside() =>
        Directory.GetFiles(GameCacheFile.GetCachingPath(""), "*.replaced*")
            .Select(static path => (int)GameCacheFile.ReadFile<GamePlayFile>(Path.GetFileName(path))!.stageCache.final);

    private void AssertWhole()
    {
        long gold = Store.Purse.GetGoldCount() - 500 - 10 * Math.Max(Stage - BeforeFirstStage, 0);
        long hearts = Store.Hearts.GetTotalHeartCount() - 5 + HeartDebt;
        string paid = (gold + hearts + Store.Purse.GetDiamondCount() - 50).ToString($"D{Rounds + 3}");

        // Mail that only the server held goes with its store.
        Assert.Matches(hasLostStore ? "^[01]+000$" : $"^0*1{{{mailsSent}}}000$", paid);
        Assert.Equal(Sections(FullUpload.Of(Store.GameCache)), Sections(Server.Core.States.Find(Game.Key)!));
        Assert.False(UIIndicator.IsIndicate() || Accounts.IsRetryLogging || Web.IsRequestConnected());
    }

    private void AddDevice()
    {
        devices.Add(device = new(NewGame()));
        Restart();
    }

    private void Live(int seed)
    {
        random = new(seed);
        WatchStore();
        Server.OnRequest = Misbehave;
        for (int round = 0; round < Rounds; round++)
        {
            Server.IsDown = false;
            foreach (var step in (Action[])[LogInIfOut, Win, Upload, TradeHammer, SendMail, CollectMail, Upload])
                Play(step);
            if (seed % 3 == 0 && random.Next(3) == 0)
                LoseStore();
            if (seed % 2 == 0)
                Clock.Sleep(seconds: 100);
        }
    }

    private void WatchStore() => Server.Core.States.Uploaded += (_, state) =>
    {
        if (storeFails)
            throw new IOException("The disk is full.");
        safeStage = Math.Max(safeStage, state.star.finalStage);
    };

    private void Misbehave(TestLink link, string request)
    {
        int fault = random.Next(14);
        storeFails = fault == 0;
        if (fault == 1)
            link.Cut();
        else if (fault is 2 or 3)
            link.LoseReply();
        else if (fault == 4)
            (stalled = link).IsStalled = true;
        else if (fault == 5)
            DieWithin(writes: 4);
    }

    private void DieWithin(int writes) => device.Disk.WritesLeft = Math.Min(device.Disk.WritesLeft, random.Next(writes));

    private void Play(Action step)
    {
        if (random.Next(12) == 0)
            DieWithin(writes: 3);
        step();
        Clock.Now += random.Next(2);
        stalled?.IsStalled = false;
        Game.Seconds(random.Next(3) * 2);
        if (device.Disk.IsDead)
            Restart();

        int mishap = random.Next(30);
        if (mishap == 0)
            LoseSyncedCopy();
        else if (mishap < 4 && devices.Count == 1)
            LosePresentState();
        else if (mishap == 1 && devices.Count > 1)
            DeleteSaves();
        else if (mishap < 7 && devices.Count > 1)
            ChangeDevice();
        else if (mishap < 9 && sharesSaves)
            BringSaves();
    }

    private void Restart()
    {
        var game = Game;
        Server.IsDown = false;
        game.Start(device.Disk = new(() =>
        {
            Server.IsDown = true;
            game.Link.Cut();
        }));
    }

    /// <summary>The furthest state that was ever synced has to come back.</summary>
    private void LoseStore()
    {
        Server.LoseStore();
        WatchStore();
        hasLostStore = true;

        // The ids of mails follow the clock.
        Clock.Now++;
        safeStage = devices.Max(static each =>
        {
            each.Game.Enter();
            return Store.Sync.SyncedStore != 0 ? Stage : 0;
        });
        Game.Enter();
    }

    private void LoseSyncedCopy()
    {
        device.Disk.WritesLeft = int.MaxValue;
        device.Disk.Delete(GameCacheFile.GetCachingPath("ptable.json"));
        Restart();
    }

    /// <summary>The file from before the last write stands in, and the player goes on without the server for a while.</summary>
    private void LosePresentState()
    {
        device.Disk.WritesLeft = int.MaxValue;
        device.Disk.Delete(GameCacheFile.GetCachingPath("pinfo.json"));
        Restart();
        Server.IsDown = true;
        device.SavedStage = Stage;
    }

    private void DeleteSaves()
    {
        if (!GamePlayFile.IsExistCache())
            return;

        Game.DeleteSaves();
        device.SavedStage = 0;
        safeStage = (int)Server.Core.Store.Ask<long>("SELECT max(stage) FROM accounts WHERE device IS NOT NULL");
        Restart();
    }

    /// <summary>The other device is found as it was left, or is started anew.</summary>
    private void ChangeDevice()
    {
        device = devices.Single(other => other != device);
        Game.Seconds(1);
        if (device.Disk.IsDead || random.Next(2) == 0)
            Restart();
        LogInIfOut();
        if (device.Disk.IsDead)
            Restart();
    }

    /// <summary>The other machine's saves take the place of those here.</summary>
    private void BringSaves()
    {
        string here = GameCacheFile.GetCachingPath(""), there = here.Replace(Game.Folder, devices.Single(other => other != device).Game.Folder);
        if (!Directory.Exists(here) || !Directory.Exists(there))
            return;

        foreach (string file in Directory.GetFiles(there, "p*.json"))
            File.Copy(file, here + Path.GetFileName(file), overwrite: true);
        Restart();
    }

    private void TurnToAndHeal(Device next)
    {
        device = next;
        Heal();
    }

    private void Heal()
    {
        Server.OnRequest = null;
        Server.IsDown = false;
        storeFails = false;
        stalled?.IsStalled = false;
        device.Disk.WritesLeft = int.MaxValue;
        Game.Seconds(10);
        if (!GameAccountManager.IsLogging())
            Assert.Equal(AuthErrorCode.SUCCESS, Game.LogIn());
        CollectMail();
        Upload();
        Upload();
    }

    private void LogInIfOut()
    {
        if (GameAccountManager.IsLogout())
            Game.LogIn();
    }

    private void Upload() => Game.Upload();

    private void Win()
    {
        int stage = hasWonAll ? LastStage : Math.Max(Stage, BeforeFirstStage) + 1;
        Store.Stages.SetFinalStage(stage);
        Store.Items.AddItem(Gold, 10);
        Store.WriteGameCaching(changeId: true);
        if (!device.Disk.IsDead)
            device.SavedStage = Math.Max(device.SavedStage, stage);
    }

    /// <summary>The count goes up and down, so it often is what it was at the last sync.</summary>
    private void TradeHammer()
    {
        Store.Items.AddItem(Hammer, Store.Items.GetItemCount(Hammer) > 2 ? -1 : 1);
        Store.WriteGameCaching(changeId: true);
    }

    private void SendMail()
    {
        if (Server.Core.Accounts.Find(Game.Key) is null)
            return;
        int item = random.GetItems([Heart, Diamond, Gold], 1)[0];
        Server.Core.Mailbox.Send(Game.Key, new() { itemId = item, quantity = MailUnit * (int)Math.Pow(10, mailsSent++) });
    }

    private void CollectMail()
    {
        if (Store.Hearts.GetTotalHeartCount() > 0)
        {
            Store.Items.AddItem(Heart, -HeartDebt);
            Store.DirtyCaching();
            Store.WriteDirtyCaching();
        }

        if (!Web.RequestMailList(null))
            return;

        Game.Until(static () => !Web.IsRequestConnected());
        Web.RequestMailOpen(Store.Mails.GetMailList().FindAll(static mail => mail.quantity >= MailUnit), null);
        Game.Until(static () => !Web.IsRequestConnected());
    }
}
