using System.Runtime.CompilerServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Engine.Touch;
using Brambello.Game.Lobby;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Economy;

/// <summary>Lets time pass in a game that nobody sees, and finds the way through its windows. The date moves on with the frames.</summary>
public sealed class Hand(TestGame game, SetClock clock)
{
    /// <summary>Seconds after which the player takes the game for stuck.</summary>
    private const double Patience = 120;

    /// <summary>Windows do the same in long frames. Boards don't, so they hop on the game's own grid.</summary>
    private const double WindowFrame = 0.1;

    private const double Moment = 0.5;

    private Hopping? hopping;
    private double sinceTick;

    /// <summary>Seconds since the game was started.</summary>
    public double Now => game.SceneWorld.Clock.RealNow;

    /// <summary>The window that the back key would go to.</summary>
    public static UIBaseWindow? Top => UIManager.Instance.GetTopUI();

    public static bool IsFree => !UIUtils.GetClickLock() && !UIFade.IsBusy;

    /// <summary>The open window of that class; a base class is found only on top.</summary>
    public static T? Shown<T>() where T : UIBaseWindow =>
        Top is T { mIsClose: false } top ? top : UIManager.Instance.FindUIWindow<T>(active: true, static window => !window.mIsClose);

    public void StartGame(int seed)
    {
        game.StartWholeGame(seed, new InPlaceDisk());
        hopping = new(game.SceneWorld);
    }

    public void Hop()
    {
        BackgroundWork.Instance.Finish();
        Tick(hopping!.Play() * Hopping.Grid);
    }

    public void Wait(double seconds)
    {
        for (double end = Now + seconds; Now < end;)
            Frame();
    }

    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (double end = Now + Patience; !condition(); Frame())
            if (Now > end)
                Assert.Fail($"The player waited in vain for {what}, in {Top?.GetType().Name}, locked: {UIUtils.GetClickLock()}.");
    }

    public T Await<T>() where T : UIBaseWindow
    {
        Until(static () => IsFree && Shown<T>() is not null, typeof(T).Name);
        return Shown<T>()!;
    }

    /// <summary>Closes whatever lies over the window, until it has been on top and taken touches for a moment.</summary>
    public T BackTo<T>() where T : UIBaseWindow
    {
        double busyAt = Now;
        Until(() =>
        {
            if (Dismiss<T>())
                busyAt = Now;
            return Now > busyAt + Moment;
        }, typeof(T).Name);
        return (T)Top!;
    }

    public UIWindowLobby BackToLobby() => BackTo<UIWindowLobby>();

    /// <summary>Sits through the ad that was just asked for.</summary>
    public void WatchAd()
    {
        var ad = Await<UIAdLoadingPopup>();
        Until(() =>
        {
            clock.Now++;
            return !ad.IsCounting;
        });
    }

    public void Escape()
    {
        game.SceneWorld.Input.KeyDown(Key.Escape);
        Hop();
        game.SceneWorld.Input.KeyUp(Key.Escape);
        Wait(Moment);
    }

    /// <summary>False when nothing is in the window's way.</summary>
    private bool Dismiss<T>() where T : UIBaseWindow
    {
        if (!IsFree || Top is null or { mIsClose: true })
            return true;

        if (Shown<UIEventRewardPopup>() is { } prize)
            prize.OnClose();
        else if (Top is UIQuestionDialog question)
            question.OnClose();
        else if (Top is T)
            return false;
        else if (game.SceneWorld.Find<T>() is not null)
            Escape();
        return true;
    }

    private void Frame()
    {
        BackgroundWork.Instance.Finish();
        game.SceneWorld.Frame(WindowFrame, seen: false);
        Tick(WindowFrame);
    }

    private void Tick(double seconds)
    {
        for (sinceTick += seconds; sinceTick >= 1; sinceTick--)
            clock.Now++;
    }
}
