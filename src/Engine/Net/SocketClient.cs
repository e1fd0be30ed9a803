using System.Text.Json;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;

namespace Brambello.Engine.Net;

/// <summary>
/// Exchanges named events with the server. It sends the pings itself, joins no namespace and never connects again by itself.
/// Handlers run inside <see cref="Pump"/> alone; "close" comes once for every <see cref="Connect"/>.
/// </summary>
public sealed class SocketClient(Func<Uri, ILink> open) : IDisposable
{
    private const int UsualPingInterval = 3000, UsualPingTimeout = 10000;

    private readonly Dictionary<string, List<Action<string>>> handlers = [];
    private ILink? link;
    private int pingInterval = UsualPingInterval, pingTimeout = UsualPingTimeout, openPings;
    private double pingedAt, checkedAt;
    private bool isClosing;

    public bool IsConnected { get; private set; }

    public void On(string name, Action<string> handler)
    {
        if (!handlers.TryAdd(name, [handler]))
            handlers[name].Add(handler);
    }

    public void Connect(Uri address) => link ??= open(address);

    public bool EmitEncode(string name, ReadOnlySpan<byte> record) => IsConnected && link!.Send(Frames.Write(name, record));

    /// <summary>"close" comes with the next pump, without waiting for a server that may be gone.</summary>
    public void Close()
    {
        if (link is null || isClosing)
            return;

        link.Send(Frames.Leave);
        link.Send(Frames.Close);
        link.Dispose();
        IsConnected = false;
        isClosing = true;
    }

    public void Dispose() => Close();

    /// <param name="now">Unscaled seconds.</param>
    public void Pump(double now)
    {
        while (link is not null && !isClosing && link.TryReceive(out string? frame))
            if (frame is null or Frames.Close)
                isClosing = true;
            else
                Take(frame, now);
        if (IsConnected && !isClosing && now - checkedAt >= 1 - Clock.Epsilon)
            KeepAlive(now);
        if (!isClosing)
            return;

        link!.Dispose();
        link = null;
        IsConnected = isClosing = false;
        Raise("close");
    }

    private void Take(string frame, double now)
    {
        if (frame == Frames.Ping)
            link!.Send(Frames.Pong);
        else if (frame == Frames.Pong)
        {
            openPings--;
            Raise("pong");
        }
        else if (frame.StartsWith(Frames.Open, StringComparison.Ordinal))
            Greet(frame, now);
        else if (Frames.Read(frame) is var (name, argument))
            Raise(name, argument);
        else if (Frames.IsEvent(frame))
            Log.Warning("The server sent an event that can't be read.");
    }

    private void Greet(string frame, double now)
    {
        try
        {
            var greeting = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(frame.AsSpan(Frames.Open.Length)) ?? [];
            pingInterval = Milliseconds(greeting, nameof(pingInterval), UsualPingInterval);
            pingTimeout = Milliseconds(greeting, nameof(pingTimeout), UsualPingTimeout);
        }
        catch (JsonException)
        {
            Log.Warning("The server's greeting can't be read.");
        }

        IsConnected = true;
        openPings = 0;
        pingedAt = checkedAt = now;
        Raise("open");
    }

    private static int Milliseconds(Dictionary<string, JsonElement> greeting, string name, int usual) =>
        greeting.GetValueOrDefault(name) is { ValueKind: JsonValueKind.Number } value && value.TryGetInt32(out int time) && time > 0 ? time : usual;

    private void KeepAlive(double now)
    {
        checkedAt = now;
        if (openPings > pingTimeout / pingInterval)
        {
            Log.Info("The server answers no pings.");
            Close();
        }
        else if (now - pingedAt >= pingInterval / 1000 - Clock.Epsilon && link!.Send(Frames.Ping))
        {
            openPings++;
            pingedAt = now;
        }
    }

    private void Raise(string name, string argument = "")
    {
        if (!handlers.TryGetValue(name, out var listening))
        {
            Log.Info($"Nobody listens to {name}.");
            return;
        }

        for (int i = 0; i < listening.Count; i++)
        {
            try
            {
                listening[i](argument);
            }
            catch (Exception e)
            {
                Log.Warning($">>> event:{name}, exception:{e}");
            }
        }
    }
}
