using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Lobby.Shop;

/// <summary>An item that runs by the server's clock is bought only when the server has told its time.</summary>
public sealed class TimedPurchaseTests : ShopTest
{
    private static UIShopBuyPopup Offer()
    {
        ShopWindows.CreateShopBuyPopup(GameTableManager.GetNullableData<ShopTable>(Timed)!.Value, static () => { });
        return Shown<UIShopBuyPopup>();
    }

    [Fact]
    public void Without_a_server_it_says_so_and_can_be_tried_again()
    {
        TimeManager.Instance.SetRealServerTime(1736942400, isSetDayExpire: false); // the time of an earlier login
        var popup = Offer();
        popup.OnConfirmClick();
        Assert.Equal((70, true, false), (Count(Diamond), IsShown<UINetworkErrorPopup>(), popup.mBuyButtonClick));
    }

    [Theory]
    [InlineData(false, 50)]
    [InlineData(true, 70)]
    public void While_the_server_is_asked_a_second_tap_buys_nothing_and_closing_cancels(bool closes, int diamondsLeft)
    {
        var server = new SlowClock();
        Transport.Instance.Web = new(server);
        WebManager.Instance.SetDomain("127.0.0.1:9");
        var popup = Offer();
        popup.OnConfirmClick();
        popup.OnConfirmClick();
        if (closes)
        {
            popup.OnClose();
            Offer();
        }

        server.Answer.SetResult();
        BackgroundWork.Instance.Finish();
        Until(() => TimeManager.Instance.IsResponseServerTime);
        Assert.Equal(diamondsLeft, Count(Diamond));
    }

    /// <summary>A server that tells its time when the test lets it.</summary>
    private sealed class SlowClock : HttpMessageHandler
    {
        public TaskCompletionSource Answer { get; } = new();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            await Answer.Task.WaitAsync(cancellationToken);
            return new() { Content = new StringContent("1736942400") };
        }
    }
}
