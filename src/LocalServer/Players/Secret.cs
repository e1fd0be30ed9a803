using System.Security.Cryptography;
using System.Text;
using Brambello.Game.Account.Platforms;

namespace Brambello.LocalServer.Players;

/// <summary>Device ids and platform identities open accounts, so the server keeps only their hashes.</summary>
public static class Secret
{
    /// <summary>Null for a text that is short enough to be guessed.</summary>
    public static byte[]? HashOf(string secret) => secret.Length >= SecretAuthProvider.ShortestSecret ? SHA256.HashData(Encoding.UTF8.GetBytes(secret)) : null;
}
