using System.Globalization;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Core.Logs;

/// <summary>One value that an event reports, as text.</summary>
/// <param name="mValueType"><c>Int64</c> or <c>Double</c> for a number; every other kind is sent as text.</param>
public readonly record struct LogData(TypeCode mValueType, string mValuie)
{
    public LogData(long value) : this(TypeCode.Int64, value.ToString(CultureInfo.InvariantCulture))
    {
    }
}

/// <summary>A place that events are reported to.</summary>
public interface ILogSender
{
    ILogSender Initialize();

    void Send(string evt, Dictionary<string, LogData> parm);
}

/// <summary>Reports to the log: a desktop has no analytics service.</summary>
public sealed class AnalyticsSdkSender : ILogSender
{
    public ILogSender Initialize() => this;

    public void Send(string evt, Dictionary<string, LogData> parm) =>
        Log.Info($"Event {evt} {string.Join(", ", parm.Select(value => $"{value.Key}={Text(value.Value)}"))}".TrimEnd());

    private static string Text(LogData data) => data.mValueType switch
    {
        TypeCode.Int64 => data.mValuie.ToLong().ToString(CultureInfo.InvariantCulture),
        TypeCode.Double => data.mValuie.ToDouble().ToString(CultureInfo.InvariantCulture),
        _ => $"\"{data.mValuie}\"",
    };
}

/// <summary>Hands each event to every sender.</summary>
public sealed class LogSender
{
    public List<ILogSender> LogSenderList { get; } = [];

    public void Initialize()
    {
        LogSenderList.Clear();
        LogSenderList.Add(new AnalyticsSdkSender().Initialize());
    }

    public void Send(string? evtName, Dictionary<string, LogData> parms)
    {
        if (evtName.IsNullOrEmpty())
            return;
        foreach (var sender in LogSenderList)
            sender.Send(evtName, parms);
    }
}
