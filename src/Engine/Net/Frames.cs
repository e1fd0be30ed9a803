using System.Text.Json;

namespace Brambello.Engine.Net;

/// <summary>The text frames that the game and its server exchange: Socket.IO events inside Engine.IO packets.</summary>
public static class Frames
{
    public const string Open = "0", Close = "1", Ping = "2", Pong = "3", Join = "40", Leave = "41", Event = "42";

    /// <summary>The frame that a link itself reports when it is open, so that a server that never greets is pinged and given up too.</summary>
    public const string Opened = Open + "{}";

    /// <summary>Names and Base64 need no escapes, and a JSON writer would turn every "+" into one.</summary>
    public static string Write(string name, ReadOnlySpan<byte> record) => $"{Event}[\"{name}\",\"{Convert.ToBase64String(record)}\"]";

    public static bool IsEvent(string frame) => frame.StartsWith(Event, StringComparison.Ordinal);

    /// <summary>Null unless the frame is an event with a name and at most one text.</summary>
    public static (string Name, string Argument)? Read(string frame)
    {
        if (!IsEvent(frame))
            return null;

        try
        {
            return JsonSerializer.Deserialize<string?[]>(frame.AsSpan(Event.Length)) switch
            {
                [{ } name] => (name, ""),
                [{ } name, var argument] => (name, argument ?? ""),
                _ => null,
            };
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
