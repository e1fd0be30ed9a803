using System.Text.RegularExpressions;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Events;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.Social.Guilds;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Checks what only the server reads: its goods exist, and no banner, text or setting names a page or picture that it lacks.</summary>
internal sealed partial class ServerCheck(string contentFolder, Archive packed, Problems problems)
{
    private const string Settings = "config.csv", Coupons = "coupons.csv", Banners = "banners.csv";

    private readonly string folder = Path.Combine(contentFolder, "server");

    public void Check(TableCheck tables)
    {
        tables.Watch(folder, () =>
        {
            if (!IsItem(TableText.Configuration<ServerConfiguration>(Settings, Text(Settings)).presentItem))
                Report(Settings, 0, "presentItem is no item.");
            foreach (var coupon in TableText.Rows<CouponTable>(Coupons, Text(Coupons)).Values)
                CheckCoupon(coupon);
            foreach (var banner in TableText.Rows<BannerData>(Banners, Text(Banners)).Values)
                CheckBanner(banner);
            CheckComputerPlayers();
            CheckCalendar();
        });

        foreach (string kind in (string[])["texts", "tables", "server"])
            foreach (var source in SourceFile.Find(Path.Combine(contentFolder, kind), ".csv"))
                CheckLinks(source.File);
        foreach (var source in SourceFile.Find(Path.Combine(contentFolder, "settings"), ".json"))
            CheckLinks(source.File);
    }

    private static bool IsItem(int id) => GameTableManager.IsContainsData<ItemTable>(id);

    private void CheckCoupon(CouponTable coupon)
    {
        if (coupon.itemId.Length == 0 || coupon.itemId.Length != coupon.count.Length)
            Report(Coupons, coupon.index, "A coupon needs a count for each item.");
    }

    private void CheckBanner(BannerData banner)
    {
        string[] names = [banner.bannerKr, banner.bannerJp, banner.bannerEn];
        foreach (string picture in names.SelectMany(static name => LocailManager.CountryCodes.Select(language => BannerLinks.Image(name, language))).Distinct())
        {
            if (packed.Find($"img/{picture}") is null)
                Report(Banners, banner.id, $"There is no picture {picture} in art/banners.");
        }

        if (banner.action != (short)BannerAction.Shortcut)
            return;
        foreach (string place in new[] { banner.linkKr, banner.linkJp, banner.linkEn }.Except(Enum.GetNames<Shortcuts>()))
            Report(Banners, banner.id, $"There is no shortcut {place}.");
    }

    private void CheckComputerPlayers()
    {
        var guilds = TableText.Rows<ComputerGuildTable>(ComputerGuildTable.File, Text(ComputerGuildTable.File));
        foreach (var guild in guilds.Values)
        {
            if (!GameTableManager.IsContainsData<GuildBadgeTable>(guild.badge))
                Report(ComputerGuildTable.File, guild.index, "There is no such badge.");
            if (guild.name is not { Length: > 0 and <= GuildData.LongestName })
                Report(ComputerGuildTable.File, guild.index, "The name does not fit.");
            CheckWords(ComputerGuildTable.File, guild.index, guild.memo, guild.notice);
        }

        foreach (var player in TableText.Rows<ComputerPlayerTable>(ComputerPlayerTable.File, Text(ComputerPlayerTable.File)).Values)
        {
            if (player.index is < 1 or >= ComputerPlayerTable.KeyLimit)
                Report(ComputerPlayerTable.File, player.index, "That is no computer player's key.");
            if (!GameTableManager.IsContainsData<AvatarTable>(player.avatar))
                Report(ComputerPlayerTable.File, player.index, "There is no such avatar.");
            if (player.guild != 0 && !guilds.ContainsKey(player.guild))
                Report(ComputerPlayerTable.File, player.index, "There is no such guild.");
        }

        foreach (var line in TableText.Rows<ComputerLineTable>(ComputerLineTable.File, Text(ComputerLineTable.File)).Values)
            CheckWords(ComputerLineTable.File, line.index, line.text);
    }

    /// <summary>Weeks begin at other times in other zones, so what must not meet may not stand in neighbouring weeks either.</summary>
    private void CheckCalendar()
    {
        const int Weeks = EventCalendarTable.WeeksInRound;
        var rows = TableText.Rows<EventCalendarTable>(EventCalendarTable.File, Text(EventCalendarTable.File)).Values;
        foreach (var row in rows)
        {
            if (row.week is < 0 or >= Weeks)
                Report(EventCalendarTable.File, row.index, $"A round has the weeks 0 to {Weeks - 1}.");
            if (MarksPieces(row) && !GameTableManager.IsContainsData<EventBlockCollectTable>(row.param1))
                Report(EventCalendarTable.File, row.index, "param1 is no row of e_block_collect.csv.");
            var near = rows.Where(other => other.index < row.index && Math.Abs(other.week - row.week) is 0 or 1 or Weeks - 1);
            foreach (var other in near.Where(other => other.kind == row.kind || (MarksPieces(other) && MarksPieces(row))))
                Report(EventCalendarTable.File, row.index, $"{row.kind} needs a free week between it and {other.kind} of week {other.week}.");
        }

        static bool MarksPieces(EventCalendarTable row) => row.kind is LimitedEvent.FLORIST or LimitedEvent.WAFFLE;
    }

    private void CheckWords(string table, int key, params string?[] texts)
    {
        foreach (string? text in texts.Where(static text => ComputerWords.TextOf(text ?? "") is null))
            Report(table, key, $"There is no text {text} among those from {ComputerWords.FirstText} to {ComputerWords.LastText}.");
    }

    private void CheckLinks(string file)
    {
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            foreach (var link in PagePath().Matches(line).Where(link => packed.Find($"{link.Value[1..]}.txt") is null))
                problems.Add(file, index + 1, $"The server has no page {link.Value}.");
        }
    }

    private string Text(string name) => File.ReadAllText(Path.Combine(folder, name));

    private void Report(string table, long key, string message)
    {
        string file = Path.Combine(folder, table);
        problems.Add(file, TableCheck.LineOfKey(file, key), message);
    }

    [GeneratedRegex(@"(?<![\w.])/pages/[\w-]+")]
    private static partial Regex PagePath();
}
