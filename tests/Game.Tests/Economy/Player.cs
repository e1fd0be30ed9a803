using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Economy;

/// <summary>Somebody who pays no money: what they are like, how they handle the game, and what they note down.</summary>
public sealed record Player(Habits Habits, Hand Hand)
{
    public Ledger Ledger { get; } = new();
    public Diary Diary { get; } = new();

    public void Book(Source source)
    {
        Ledger.Book(source);
        Diary.MostGold = Math.Max(Diary.MostGold, Goods.Held(Goods.Gold));
        Diary.MostDiamonds = Math.Max(Diary.MostDiamonds, Goods.Held(Goods.Diamond));
    }

    /// <summary>Presses a button of a window, looks at what it brings and returns to that window.</summary>
    public void Claim<TWindow>(Source source, Action press) where TWindow : UIBaseWindow
    {
        press();
        Hand.BackTo<TWindow>();
        Book(source);
    }

    /// <summary>The same for a button that shows an ad first.</summary>
    public void ClaimForAd<TWindow>(Source source, Action press) where TWindow : UIBaseWindow => Claim<TWindow>(source, () => WatchAd(press));

    public void WatchAd(Action press)
    {
        press();
        Hand.WatchAd();
        Diary.AdsWatched++;
    }
}
