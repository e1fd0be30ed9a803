using Brambello.Game.Net;

namespace Brambello.LocalServer.Requests;

/// <summary>Ends a request with a code, and takes back all that it has changed in the store.</summary>
public sealed class Refusal(ResponseError code) : Exception(code.ToString())
{
    public ResponseError Code => code;
}
