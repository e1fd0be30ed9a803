using Brambello.Game.Events;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Lobby.Widgets;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Events;

/// <summary>The whole way: from the server's calendar over the lobby's column and a stage into the event's record.</summary>
public sealed class MarkedPiecesTests : OnlineTest
{
    /// <summary>7 January 2026, in the third week of a round.</summary>
    private const long Wednesday = 1_767_780_000;

    [Theory]
    [InlineData(0, LimitedEvent.WAFFLE, "event_mark_waffle")]
    [InlineData(14, LimitedEvent.FLORIST, "event_mark_flower")]
    public void Marks_that_were_matched_in_a_won_stage_are_held(int days, LimitedEvent kind, string picture)
    {
        Clock.Now = Wednesday + days * Day;
        var game = NewGame();
        game.StartWholeGame(seed: 1);
        TutorialManager.Instance.IsOff = true;
        game.Play("until mLoginButton\ntap mLoginButton\nuntil btn_stage\nwait 1\nwon 3");
        var buttons = game.SceneWorld.Find("mEventWidgetTable")!.GetAllBelow<UIEventWidget>();
        Assert.Equal(4, buttons.Count);
        buttons.Single(button => button.mEventName == kind.ToString()).OnClick();
        game.Play("wait 0.5\nuntil mRemainTime\nkey escape\nwait 0.5");

        game.Play("tap btn_stage\nuntil mStartButtons\nwait 0.5\ntap mStartButtons\nuntil UIMissionAlarmPopup\ngone UIMissionAlarmPopup");
        var marked = PuzzleStageManager.Instance.CurrentPhaseBoard!.CenterLayer!.OfType<ColorBlock>().Where(static block => block.IsValidCollectEvent());
        Assert.Equal(Enumerable.Repeat(picture, 5), marked.Select(static block => block.eventSprite!.SpriteName));

        game.Play("solve\nuntil UIWindowGameResultNormal 60");
        Assert.InRange(Store.Events.GetEventData(Store.Events.IsOpenedEvent(kind)).GetEventValue(1, 0), 1, 40);
    }
}
