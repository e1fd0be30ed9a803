using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using MessagePack;

namespace Brambello.LocalServer.Requests;

/// <summary>Reads what a client has sent. All that is wrong with it is the client's fault, so it ends in a <see cref="Refusal"/>.</summary>
internal static class RequestReader
{
    /// <summary>A game sends some thousands at most, and a frame has room for millions.</summary>
    private const int MostListItems = 50_000;

    /// <param name="text">MessagePack in Base64.</param>
    public static T Read<T>(string text) where T : IPacked, new()
    {
        try
        {
            return Packer.Read<T>(Convert.FromBase64String(text), mostListItems: MostListItems);
        }
        catch (Exception e) when (e is FormatException or MessagePackSerializationException)
        {
            throw new Refusal(ResponseError.SYSTEM_ERROR, e.Message);
        }
    }
}
