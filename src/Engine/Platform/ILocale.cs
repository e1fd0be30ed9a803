namespace Brambello.Engine.Platform;

/// <summary>The language and place that the machine is set to.</summary>
public interface ILocale
{
    /// <summary>The language is written as "en" or "pt-BR".</summary>
    string Language { get; }

    /// <summary>The country is a code of two letters.</summary>
    string Country { get; }

    /// <summary>The time zone is written as "Europe/London".</summary>
    string TimeZone { get; }

    TimeSpan UtcOffset { get; }
}
