using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby.Shop;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Lobby.Gacha;

public sealed class GachaTests : ShopTest
{
    private static List<int> Avatars => [.. GameTableManager.Instance.FindTable<AvatarTable>()!.Select(avatar => avatar.index)];

    private static int AvatarName(int avatar) => GameTableManager.GetNullableData<ItemTable>(avatar)!.Value.name;

    private static UIWindowGacha Open(int avatarsLeft, int tickets)
    {
        foreach (var (place, avatar) in Avatars.Index())
            Own(avatar, place < avatarsLeft ? 0 : 1);
        Own(UIWindowGacha.Ticket, tickets);
        LobbyShortcuts.CreateGachaUI();
        return Shown<UIWindowGacha>();
    }

    [Fact]
    public void Each_draw_brings_a_new_avatar_until_none_is_left()
    {
        var gacha = Open(avatarsLeft: 2, tickets: 3);
        foreach (string ticketsLeft in (string[])["2", "1"])
        {
            gacha.OnGachaButtonClick();
            gacha.OnGachaButtonClick();
            Seconds(3);
            Assert.True(UIUtils.GetClickLock());
            Assert.Contains(Shown<UIWindowGachaResult>().mName!.Text, Avatars.Select(static avatar => Text(AvatarName(avatar))));
            Seconds(1);
            PressBack();
            Settle();
            Assert.Equal((ticketsLeft, false), (gacha.mLabelTicketCnt!.Text, IsShown<UIWindowGachaResult>()));
        }

        gacha.OnGachaButtonClick();
        Assert.Equal((Text(1009012), 1), (Toast, Count(UIWindowGacha.Ticket)));
        Assert.All(Avatars, avatar => Assert.Equal(1, Count(avatar)));
    }

    [Fact]
    public void Without_a_ticket_nothing_is_drawn()
    {
        Open(avatarsLeft: 1, tickets: 0).OnGachaButtonClick();
        Assert.Equal((Text(1009013), 0, false), (Toast, Count(Avatars[0]), UIUtils.GetClickLock()));
    }

    [Fact]
    public void A_scene_that_ends_during_the_draw_shows_no_result_and_leaves_no_lock()
    {
        Open(avatarsLeft: 1, tickets: 1).OnGachaButtonClick();
        Windows.RemoveUISubTopLayer();
        Seconds(3);
        Assert.Equal((false, false), (IsShown<UIWindowGachaResult>(), UIUtils.GetClickLock()));
    }

    [Fact]
    public void The_odds_list_the_avatars_that_are_left()
    {
        Open(avatarsLeft: 3, tickets: 0).OnGachaProbability();
        var rows = Shown<UIGachaProbabilityPopup>().Node.GetAllBelow<UIScrollItemGachaProbability>(hiddenToo: false);
        Assert.Equal(["33.33%", "33.33%", "33.33%"], rows.Select(row => row.mProbability!.Text));
    }

    [Fact]
    public void The_strip_shows_all_avatars_in_turn()
    {
        var cells = Open(avatarsLeft: 1, tickets: 0).mGachaAvatarScroll!.mAvatarItems;
        var seen = new HashSet<string>();
        for (int second = 0; second < 2 * Avatars.Count; second++)
        {
            Assert.Distinct(cells.Select(cell => cell.mSpriteCharacter!.SpriteName));
            seen.UnionWith(cells.Select(cell => cell.mSpriteCharacter!.SpriteName));
            Seconds(1);
        }

        Assert.Equal(Avatars.Count, seen.Count);
    }
}
