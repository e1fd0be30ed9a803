using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;

namespace Brambello.Game.Net;

/// <summary>Texts, settings and banners name the server's pages by a path, such as "/pages/terms": its port changes with each start.</summary>
public static class WebPages
{
    private const string Folder = "/pages/";

    /// <summary>Makes the address of a path, in the player's language, and leaves anything else as it is.</summary>
    public static string Resolve(string addressOrPath) => addressOrPath.StartsWith('/')
        ? Run.Get<GameConfiguration>()?.ServerURL + InLanguage(addressOrPath, LocailManager.Instance.LanguageTypeToCountryCode())
        : addressOrPath;

    /// <summary>The German "/pages/terms" is "/pages/de/terms". English pages lie in the folder itself.</summary>
    public static string InLanguage(string path, string language) =>
        language != "en" && path.StartsWith(Folder, StringComparison.Ordinal) ? path.Insert(Folder.Length, language + "/") : path;

    /// <summary>Opens it in the browser. False for what is no web address.</summary>
    public static bool Open(string? addressOrPath) => PlatformServices.Instance.Browser.Open(Resolve(addressOrPath ?? ""));
}
