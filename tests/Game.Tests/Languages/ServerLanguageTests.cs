using Brambello.Game.Core.Language;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.Net;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Languages;

public sealed class ServerLanguageTests : OnlineTest
{
    [Theory]
    [InlineData(LanguageType.English, "Terms of Service", "news_en.png")]
    [InlineData(LanguageType.Japanese, "利用規約", "news_jp.png")]
    [InlineData(LanguageType.Polish, "Regulamin", "news_pl.png")]
    public void Pages_and_banners_come_in_the_players_language(LanguageType language, string title, string picture)
    {
        NewPlayer();
        LocailManager.Instance.ChangeLanguage(language, isSetPrefs: false);

        using var page = new StreamReader(Server.Core.Site.Get(TestServer.Address, new Uri(WebPages.Resolve("/pages/terms")).AbsolutePath)!.Content);
        Assert.Contains($"<h1>{title}</h1>", page.ReadToEnd());
        Assert.Equal(picture, BannerLinks.Image(Web.mRSLogin!.banners[0]));
    }
}
