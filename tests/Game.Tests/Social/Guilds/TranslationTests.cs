using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;

namespace Brambello.Game.Tests.Social.Guilds;

public sealed class TranslationTests : GuildTest
{
    /// <summary>Translates into capitals, but gives bad replies for two words.</summary>
    private sealed class Service : HttpMessageHandler
    {
        public ConcurrentQueue<string> Requests { get; } = new();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Requests.Enqueue($"{request.Method} {request.RequestUri} {request.Headers.GetValues("Ocp-Apim-Subscription-Key").Single()}");
            string text = JsonNode.Parse(await request.Content!.ReadAsStringAsync(cancellationToken))![0]!["Text"]!.GetValue<string>();
            string reply = text switch
            {
                "error" => """{"error":{"code":401000}}""",
                "null" => """[null,{"translations":[null,{}]}]""",
                _ => $$"""[{"detectedLanguage":{"language":"fr","score":1.0},"translations":[{"text":"{{text.ToUpperInvariant()}}","to":"en"}]}]""",
            };
            return new(HttpStatusCode.OK) { Content = new StringContent(reply) };
        }
    }

    private readonly Service service = new();

    private static string[] Messages =>
        [.. Rows<UIScrollItemGuildChat>(Shown<UIGuildChatPopup>()!).Where(static row => row.mTime is not null).Select(static row => row.mMessage!.Text)];

    private void OpenChat(string address, string key, params string[] lines)
    {
        var leader = Follow();
        foreach (string line in lines)
            leader.Do(new RQGuildChatSendPacketBody { id = Guilds.MyGuildID, msg = line, type = (short)GuildChatType.MESSAGE });
        Transport.Instance.Web = new(service);
        LocalPrefs.SetStringFromKey(Program.AddressSetting, address);
        LocalPrefs.SetStringFromKey(Program.KeySetting, key);
        Tap("mChatButton");
    }

    [Fact]
    public void Messages_of_others_are_translated_once_and_the_switch_shows_them_as_written()
    {
        OpenChat("https://example.org/", "secret", "un", "deux", "trois", "quatre", "cinq");
        Write("mInputChat", "mine");
        Tap("btn_send", "UIGuildChatPopup/btn_close", "mChatButton");
        Assert.Equal(["UN", "DEUX", "TROIS", "QUATRE", "CINQ", "mine"], Messages);
        Assert.Equal(Enumerable.Repeat("POST https://example.org/translate?api-version=3.0&to=en secret", 5), service.Requests);

        Tap("mTranslateUIGroup");
        Assert.Equal(["un", "deux", "trois", "quatre", "cinq", "mine"], Messages);
    }

    [Fact]
    public void A_bad_reply_leaves_the_message_and_frees_its_place()
    {
        OpenChat("https://example.org", "secret", "error", "null", "error", "oui");
        Assert.Equal(["error", "null", "error", "OUI"], Messages);
    }

    [Theory]
    [InlineData("", "secret", false)]
    [InlineData("https://example.org", "", false)]
    [InlineData("http://example.org", "secret", true)]
    public void Nothing_is_sent_without_both_settings_or_in_the_clear(string address, string key, bool hasSwitch)
    {
        OpenChat(address, key, "un");
        Assert.Empty(service.Requests);
        Assert.Equal(hasSwitch, Shown<UIGuildChatPopup>()!.mTranslateUIGroup!.Active);
    }

    [Fact]
    public void The_cache_keeps_the_first_translation_for_a_month_and_for_one_language()
    {
        Program.SetTranslatedMsg("old", "OLD");
        Program.SaveTranslatedMessage();
        foreach (int days in new[] { 2, 29 })
        {
            Clock.Now += days * Day;
            Game.Start().LogIn();
            Program.LoadTranslatedMessage();
            Assert.Equal("OLD", Program.GetTranslatedMsg("old"));
            Program.SetTranslatedMsg("new", $"after {days}");
            Program.SaveTranslatedMessage();
        }

        Program.LoadTranslatedMessage();
        Assert.Equal(("", "after 2"), (Program.GetTranslatedMsg("old"), Program.GetTranslatedMsg("new")));

        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Language, "de");
        Program.LoadTranslatedMessage();
        Assert.Equal("", Program.GetTranslatedMsg("new"));
    }
}
