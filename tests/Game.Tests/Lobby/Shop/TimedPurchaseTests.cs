using System.Net;
using System.Net.Sockets;
using Brambello.Engine.Hosting;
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
        var popup = Offer();
        popup.OnConfirmClick();
        Assert.Equal((70, true, false), (Count(Diamond), IsShown<UINetworkErrorPopup>(), popup.mBuyButtonClick));
    }

    [Theory]
    [InlineData(false, 50)]
    [InlineData(true, 70)]
    public void While_the_server_is_asked_a_second_tap_buys_nothing_and_closing_cancels(bool closes, int diamondsLeft)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        Assert.True(WebManager.Instance.SetDomain($"{server.LocalEndpoint}"));
        var popup = Offer();
        popup.OnConfirmClick();
        popup.OnConfirmClick();
        if (closes)
        {
            popup.OnClose();
            Offer();
        }

        using var client = server.AcceptTcpClient();
        using var request = new StreamReader(client.GetStream());
        while (request.ReadLine() is { Length: > 0 }) { }
        client.GetStream().Write("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n1736942400"u8);
        BackgroundWork.Instance.Finish();
        Until(() => TimeManager.Instance.IsResponseServerTime);
        Assert.Equal((diamondsLeft, false), (Count(Diamond), server.Pending()));
    }
}
