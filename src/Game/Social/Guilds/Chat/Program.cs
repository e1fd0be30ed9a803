using System.Text.Json;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Guilds.Chat;

/// <summary>Translates chat messages into the device's language by a web service, and keeps the translations for a month.</summary>
public static class Program
{
    /// <summary>The settings of the device that name the service. Both are empty until its owner fills them in.</summary>
    public const string AddressSetting = "TRANSLATE_ADDRESS", KeySetting = "TRANSLATE_KEY";

    private const string region = "koreacentral";
    private const int MostInFlight = 3;
    private const long KeptSeconds = 30 * 24 * 3600;

    private sealed class Statics
    {
        public int mTranslatingCount;
        public Dictionary<string, TranslatedMsg> mTranslatedMsg = [];
    }

    public static bool IsOn => GameTableManager.Instance.ContentsConf?.translateOnOff >= 1 && Address.Length > 0 && subscriptionKey.Length > 0;

    private static Statics Instance => Run.Of<Statics>();

    private static string Address => LocalPrefs.GetStringFromKey(AddressSetting).Trim().TrimEnd('/');

    private static string subscriptionKey => LocalPrefs.GetStringFromKey(KeySetting).Trim();

    private static string mTranslateFilePath => Run.Of<FileRoots>().Persistent + "/translator.json";

    private static long Now => TimeManager.Instance.GetRealServerTimeLong;

    public static void InitTranslate() => Instance.mTranslatingCount = 0;

    public static bool IsAvailableTranslate() => Instance.mTranslatingCount < MostInFlight;

    /// <summary>The callback gets each translation of the reply, on the main thread. It doesn't run after a failure.</summary>
    public static void RequestTranslate(string? inputText, Action<string> callback)
    {
        if (!string.IsNullOrEmpty(inputText))
            WebManager.Instance.Start(Translate(inputText, callback));
    }

    /// <summary>Empty when the message has not been translated yet.</summary>
    public static string GetTranslatedMsg(string source) => Instance.mTranslatedMsg.GetValueOrDefault(source)?.Msg ?? "";

    public static void SetTranslatedMsg(string source, string translated) => Instance.mTranslatedMsg.TryAdd(source, new(translated, Now));

    /// <summary>A file that was written for another language is not read.</summary>
    public static void LoadTranslatedMessage()
    {
        Instance.mTranslatedMsg.Clear();
        if (LocalPrefs.GetStringFromKey(LocalPrefs.PREFS_SAVE_CHAT_LANGUAGE) != LocalNotification.GetNativeLanaguage())
            return;

        try
        {
            string json = File.ReadAllText(mTranslateFilePath);
            Instance.mTranslatedMsg = JsonSerializer.Deserialize(json, TranslationJson.Default.DictionaryStringTranslatedMsg) ?? [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            // Without the file, the messages are translated again.
        }
    }

    public static void SaveTranslatedMessage()
    {
        if (Instance.mTranslatedMsg.Count == 0)
            return;

        var recent = Instance.mTranslatedMsg.Where(entry => entry.Value?.Time + KeptSeconds > Now).ToDictionary();
        Instance.mTranslatedMsg.Clear();
        try
        {
            AtomicFile.WriteText(mTranslateFilePath, JsonSerializer.Serialize(recent, TranslationJson.Default.DictionaryStringTranslatedMsg));
            LocalPrefs.SetStringFromKey(LocalPrefs.PREFS_SAVE_CHAT_LANGUAGE, LocalNotification.GetNativeLanaguage());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Without the file, the messages are translated again.
        }
    }

    private static IEnumerator<Wait> Translate(string text, Action<string> callback)
    {
        string address = $"{Address}/translate?api-version=3.0&to={Uri.EscapeDataString(LocalNotification.GetNativeLanaguage())}";
        string body = JsonSerializer.Serialize([new(text)], TranslationJson.Default.TranslationRequestArray);
        using var request = Http.PostJson(address, body, ("Ocp-Apim-Subscription-Key", subscriptionKey), ("Ocp-Apim-Subscription-Region", region));
        Instance.mTranslatingCount++;
        yield return Wait.Until(() => request.IsDone);
        Instance.mTranslatingCount = Math.Max(0, Instance.mTranslatingCount - 1);
        foreach (var translation in ReadResults(request.Result).SelectMany(result => result?.Translations ?? []))
            if (translation?.Text is { } translated)
                callback(translated);
    }

    /// <summary>The service reports an error as an object, which reads as no list of results.</summary>
    private static TranslationResult?[] ReadResults(byte[]? reply)
    {
        try
        {
            return reply is null ? [] : JsonSerializer.Deserialize(reply, TranslationJson.Default.TranslationResultArray) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
