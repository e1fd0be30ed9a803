using Brambello.Game.Core.Language;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Notices;

/// <summary>What a tap on a banner does.</summary>
public enum BannerAction { WebView, Browser, Shortcut, Store }

/// <summary>A banner's image and link in the player's language.</summary>
public static class BannerLinks
{
    private const string Coupon = "bn_coupon";

    public static string Image(BannerData banner) =>
        Image(InLanguage(banner.bannerKr, banner.bannerJp, banner.bannerEn), LocailManager.Instance.LanguageTypeToCountryCode());

    /// <summary>A banner names only three images, so an asterisk in a name stands for the language's two-letter code.</summary>
    public static string Image(string name, string language) => name.Replace("*", language);

    public static string Link(BannerData banner) => InLanguage(banner.linkKr, banner.linkJp, banner.linkEn);

    /// <summary>The link as a web address. The coupon page is told who comes.</summary>
    public static string Page(BannerData banner)
    {
        string link = Link(banner);
        if (link.IsNullOrEmpty() || banner.name != Coupon)
            return link;
        string name = UIUtils.GetURLEncoding(CachingManager.Instance.Player.GetUserName());
        return $"{link}?name={name}&lang={InLanguage("ko", "ja", "en")}";
    }

    private static string InLanguage(string korean, string japanese, string other) => LocailManager.Instance.GetLanguageCode() switch
    {
        LanguageType.Korean => korean,
        LanguageType.Japanese => japanese,
        _ => other,
    };
}
