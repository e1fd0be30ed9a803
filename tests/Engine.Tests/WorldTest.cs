using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests;

/// <summary>A run and an empty world of its own for each test, stepped by hand.</summary>
public abstract class WorldTest : IDisposable
{
    private readonly Run run = new Run().Enter();

    protected WorldTest() => SceneWorld = new();

    protected SceneWorld SceneWorld { get; }

    /// <summary>Steps that the test's components wrote down.</summary>
    protected List<string> Steps { get; } = [];

    protected void Frames(int count, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < count; i++)
            SceneWorld.Frame(seconds);
    }

    protected void Seconds(double seconds) => Frames((int)Math.Round(seconds * 60));

    /// <summary>Bytes that 100 settled frames allocate.</summary>
    protected long SettledAllocation()
    {
        Frames(60);
        return Allocation.Of(() => Frames(100));
    }

    public virtual void Dispose()
    {
        run.Dispose();
        GC.SuppressFinalize(this);
    }
}
