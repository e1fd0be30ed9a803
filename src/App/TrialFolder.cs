namespace Brambello.App;

/// <summary>A temporary folder for settings and saves that nobody wants to keep.</summary>
internal sealed class TrialFolder : IDisposable
{
    public string Name { get; } = Directory.CreateTempSubdirectory("brambello").FullName;

    public void Dispose() => Directory.Delete(Name, recursive: true);
}
