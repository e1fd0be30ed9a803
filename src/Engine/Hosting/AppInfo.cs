using System.Reflection;

namespace Brambello.Engine.Hosting;

public sealed record AppInfo(string Version)
{
    public AppInfo() : this(Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0")
    {
    }

    public static AppInfo Instance => Run.Of<AppInfo>();
}
