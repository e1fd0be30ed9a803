using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using MessagePack;

namespace Brambello.LocalServer.Requests;

/// <summary>Reads what a client has sent. All that is wrong with it is the client's fault, so it ends in a <see cref="Refusal"/>.</summary>
internal static class RequestReader
{
    /// <param name="text">MessagePack in Base64.</param>
    public static T Read<T>(string text) where T : IPacked, new()
    {
        try
        {
            return Packer.Read<T>(Convert.FromBase64String(text));
        }
        catch (Exception e) when (e is FormatException or MessagePackSerializationException)
        {
            throw new Refusal(ResponseError.SYSTEM_ERROR, e.Message);
        }
    }
}
