using System.Text.Json.Serialization;

namespace Brambello.Game.Social.Guilds.Chat;

/// <param name="Msg">The translation.</param>
/// <param name="Time">The server time at which it was cached.</param>
internal sealed record TranslatedMsg(string? Msg, long Time);

internal sealed record TranslationRequest(string Text);

internal sealed record TranslationResult(DetectedLanguage? DetectedLanguage, Translation?[]? Translations);

internal sealed record DetectedLanguage(string? Language, float Score);

internal sealed record Translation(string? Text, string? To);

[JsonSourceGenerationOptions(PropertyNameCaseInsensitive = true)]
[JsonSerializable(typeof(TranslationRequest[]))]
[JsonSerializable(typeof(TranslationResult[]))]
[JsonSerializable(typeof(Dictionary<string, TranslatedMsg>))]
internal sealed partial class TranslationJson : JsonSerializerContext;
