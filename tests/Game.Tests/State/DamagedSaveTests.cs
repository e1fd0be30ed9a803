using Brambello.Engine.Hosting;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using MessagePack;

namespace Brambello.Game.Tests.State;

public sealed class DamagedSaveTests : StateTest
{
    private sealed class UnreadableDisk : SaveDisk
    {
        public override byte[]? Read(string path) => path.EndsWith("pinfo.json") ? throw new IOException("Input/output error") : base.Read(path);
    }

    private static long Gold => Store.Items.GetItemCount((int)GoodsType.Gold);

    private string State => PathOf("pinfo.json");

    private static void Save(long gold)
    {
        Store.GameCache.inventoryCache.gold.gold = gold;
        Store.WriteGameCaching(true);
    }

    [Theory]
    [InlineData(new byte[] { 0x8d, 0xa5 })]
    [InlineData(new byte[] { 0x80 })]
    [InlineData(new byte[] { 0x81, 0xa1, (byte)'x', 1 })]
    public void The_write_before_stands_in_for_a_damaged_state_which_is_never_written_over(byte[] damaged)
    {
        Start();
        Save(700);
        Save(800);
        File.WriteAllBytes(State, damaged);
        Start();
        Start();
        Assert.Equal(700, Gold);

        Save(900);
        File.WriteAllText(State, "other damage");
        Start();
        Assert.Equal(700, Gold);
        Assert.Equal(damaged, File.ReadAllBytes(State + ".damaged1"));
    }

    [Fact]
    public void A_turned_bit_is_noticed_anywhere_and_a_file_without_a_checksum_is_read()
    {
        Start();
        Save(700);
        byte[] whole = File.ReadAllBytes(State);
        for (int bit = 0; bit < whole.Length * 8; bit++)
        {
            byte[] damaged = [.. whole];
            damaged[bit / 8] ^= (byte)(1 << (bit % 8));
            Assert.Throws<MessagePackSerializationException>(() => Checksum.Verify(damaged));
        }

        File.WriteAllBytes(State, whole[..^Checksum.Length]);
        Assert.NotNull(GamePlayFile.Read());
        File.WriteAllBytes(State, [.. whole[..^1], (byte)~whole[^1]]);
        Assert.Null(GamePlayFile.Read());
    }

    [Theory]
    [InlineData("downloaded")]
    [InlineData("new")]
    public void A_sync_replaces_a_state_only_when_it_has_kept_a_copy(string how)
    {
        Start();
        Store.WriteDownloadCaching(5, new(), null);
        Save(700);
        var obstacle = Directory.CreateDirectory(State + ".replaced1.new");
        Replace();
        Assert.Equal(700, Gold);

        obstacle.Delete();
        Replace();
        Assert.NotEqual(700, Gold);
        Assert.Equal(700, GameCacheFile.ReadFile<GamePlayFile>("pinfo.json.replaced1")!.inventoryCache.gold.gold);

        void Replace()
        {
            if (how == "new")
                Store.SetNewAccountCaching();
            else
                Store.WriteDownloadCaching(6, new(), null);
        }
    }

    [Fact]
    public void A_read_error_ends_the_game_and_changes_nothing()
    {
        Start();
        Save(700);
        Save(800);
        Assert.Throws<IOException>(() => Start(new UnreadableDisk()));
        Assert.Contains("Input/output error", HostSettings.Instance.Failure);
        Start();
        Assert.Equal(800, Gold);
    }

    [Theory]
    [InlineData("deleted")]
    [InlineData("downloaded")]
    [InlineData("new")]
    public void A_state_that_was_replaced_never_comes_back(string how)
    {
        Start();
        Store.WriteDownloadCaching(5, new(), null);
        Save(700);
        Save(700);
        switch (how)
        {
            case "deleted": Store.DeleteAccountCaching(); break;
            case "downloaded": Store.WriteDownloadCaching(6, new(), null); break;
            default: Store.SetNewAccountCaching(); break;
        }

        File.WriteAllText(State, "damaged");
        Start();
        Assert.NotEqual(700, Gold);
    }
}
