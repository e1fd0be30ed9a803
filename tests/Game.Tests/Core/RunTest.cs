/*
 * Enters a fresh Run with a SetClock as its TimeProvider before a derived constructor's body
 * starts, and disposes of it after the test.
 */
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tests.Core;

/// <summary>A run of its own for each test.</summary>
public abstract class RunTest : IDisposable
{
    private readonly Run run = new Run().Enter();

    protected RunTest() => Run.Set<TimeProvider>(new SetClock());

    protected static IEnumerable<string> Errors => Log.Entries.Where(e => e.Level == LogLevel.Error).Select(e => e.Text);

    public virtual void Dispose()
    {
        run.Dispose();
        GC.SuppressFinalize(this);
    }
}
