using System.Security.Cryptography;
using Brambello.Game.Core;

namespace Brambello.Game.Account.Platforms;

/// <summary>
/// A platform as a desktop has it: a setting holds a secret that stands for the player's identity there.
/// Whoever has the same secret on another device gets the same account.
/// </summary>
public abstract class SecretAuthProvider(LoginType type, string setting) : AuthProvider(type)
{
    /// <summary>The server takes no identity that could be guessed.</summary>
    public const int ShortestSecret = 32;

    public override void SignInAsync(Action<AuthUserInfo, AuthErrorCode> onSigned, bool authenticated)
    {
        string secret = LocalPrefs.GetStringFromKey(setting);
        if (secret.Length < ShortestSecret)
            onSigned(new() { authType = Type }, AuthErrorCode.FAILED_SIGNED);
        else
            onSigned(new(Type, secret) { accessToken = RandomNumberGenerator.GetHexString(ShortestSecret) }, AuthErrorCode.SUCCESS);
    }
}

public sealed class GooglePlayAuthProvider() : SecretAuthProvider(LoginType.GooglePlay, Setting)
{
    public const string Setting = "IDENTITY_GOOGLE_PLAY";
}

public sealed class FacebookAuthProvider() : SecretAuthProvider(LoginType.Facebook, Setting)
{
    public const string Setting = "IDENTITY_FACEBOOK";
}
