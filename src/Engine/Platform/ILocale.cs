namespace Brambello.Engine.Platform;

/// <summary>The language and place that the machine is set to.</summary>
public interface ILocale
{
    /// <summary>As "en" or "pt-BR".</summary>
    string Language { get; }

    /// <summary>Two letters.</summary>
    string Country { get; }

    /// <summary>As "Europe/London".</summary>
    string TimeZone { get; }

    TimeSpan UtcOffset { get; }
}
