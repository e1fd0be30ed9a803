using Brambello.Engine.Hosting;

namespace Brambello.Engine.Tests.Hosting;

public class LogTests
{
    [Fact]
    public void Each_run_keeps_its_own_entries_and_tells_its_sink()
    {
        using var first = new Run().Enter();
        List<LogEntry> told = [];
        Log.Sink = told.Add;
        Log.Warning("low");
        Log.Exception(new IOException("disk"));
        Assert.Equal(["low", "disk"], Log.Entries.Select(e => e.Text));
        Assert.Equal(Log.Entries, told);

        using var second = new Run().Enter();
        Assert.Empty(Log.Entries);
    }

    [Fact]
    public void A_report_to_a_closed_terminal_does_no_harm()
    {
        var terminal = Console.Error;
        Console.SetError(new ClosedTerminal());
        try
        {
            Log.Print("Nobody can read this.");
        }
        finally
        {
            Console.SetError(terminal);
        }
    }

    private sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(object? value) => throw new IOException("Input/output error");
    }
}
