using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Social.Mails;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Economy;

/// <summary>Claims missions, the pass and the mail. The calendar and the day's present come by themselves on entering the lobby.</summary>
public sealed class DailyRound(Player player)
{
    private const int AdButton = 3;

    private Hand Hand => player.Hand;

    public void ClaimMissions()
    {
        if (!QuestManager.Instance.IsFindDoneQuest())
            return;

        LobbyShortcuts.ShortcutsUI(Shortcuts.QUEST);
        var window = Hand.Await<UIWindowQuest>();
        var ad = window.Node.GetAllBelow<UIScrollItemQuest>().FirstOrDefault(static row => row.mClickBtns[AdButton]!.Active);
        if (ad is not null && player.Habits.WatchesAds)
            player.ClaimForAd<UIWindowQuest>(Source.Ads, ad.OnRewardClick);
        player.Claim<UIWindowQuest>(Source.Missions, window.OnAllReceiveItem);
        Hand.BackToLobby();
    }

    public void ClaimPass()
    {
        var pass = CachingManager.Instance.PlayPass;
        LobbyShortcuts.ShortcutsUI(Shortcuts.BATTLEPASS);
        var window = Hand.Await<UIWindowBattlePass>();
        bool[] tracks = pass.HasPaidTrack ? [true, false] : [true];
        var levels = GameTableManager.Instance.GetSeasonPlayPassTables(pass.Season % 100)!;
        if (player.Diary.PassFullOn == 0 && pass.Medals >= levels[^1].medalTotal)
            player.Diary.PassFullOn = player.Diary.Days + 1;
        foreach (var level in levels.Where(level => level.medalTotal <= pass.Medals))
            foreach (bool isFree in tracks.Where(isFree => !pass.IsPlayPassReceive(level.index, isFree)))
                player.Claim<UIWindowBattlePass>(Source.Pass, () => window.OnReciveItem((short)level.index, isFree));
        Hand.BackToLobby();
    }

    public void ReadMail()
    {
        Hand.BackToLobby().OnMailClick();
        player.Claim<UIWindowLobby>(Source.Gifts, Hand.Await<UIWindowMail>().OnAllReceiveItem);
    }

    public void DrawAvatar()
    {
        if (Goods.Held(UIWindowGacha.Ticket) == 0)
            return;
        LobbyShortcuts.ShortcutsUI(Shortcuts.GACHA);
        player.Claim<UIWindowLobby>(Source.Gifts, Hand.Await<UIWindowGacha>().OnGachaButtonClick);
    }
}
