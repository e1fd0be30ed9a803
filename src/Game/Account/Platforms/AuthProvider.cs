using Brambello.Game.Core;

namespace Brambello.Game.Account.Platforms;

/// <summary>One way to sign in.</summary>
public abstract class AuthProvider(LoginType type)
{
    public LoginType Type => type;

    /// <summary>The identity that is in use while this is the current provider. Signing in doesn't change it.</summary>
    public AuthUserInfo UserInfo { get; set; } = new() { authType = type };

    /// <summary>The game doesn't use it yet.</summary>
    public static AuthUserInfo CreateUDIDUser() => new(LoginType.None, SystemManager.DeviceID);

    /// <summary>The game doesn't use it yet.</summary>
    public static bool IsAuthPlatformType(LoginType type) => type is LoginType.Facebook or LoginType.GooglePlay or LoginType.AppleLogin or LoginType.GameCenter;

    public static string GetAuthPlatformIconName(LoginType type) => type switch
    {
        LoginType.Facebook => "ui_icon_platform_facebook",
        LoginType.GooglePlay => "ui_icon_platform_google",
        LoginType.AppleLogin => "ui_icon_platform_apple",
        LoginType.GameCenter => "ui_icon_platform_gamecenter",
        _ => "ui_icon_platform_device",
    };

    /// <summary>Calls back with a new identity, which is empty when the sign-in failed.</summary>
    /// <param name="authenticated">A player whom the platform knows already need not be asked.</param>
    public abstract void SignInAsync(Action<AuthUserInfo, AuthErrorCode> onSigned, bool authenticated);

    /// <summary>False when the platform keeps the player signed in.</summary>
    public virtual bool SignOut() => true;

    /// <summary>Takes the identity into use, and has the device remember it.</summary>
    public void UpdateUserInfo(AuthUserInfo identity)
    {
        UserInfo = identity;
        SaveCaching();
    }

    public void SaveCaching() => UserInfo.SetCache();

    public static void RemoveCaching() => AuthUserInfo.DeleteCache();

    public bool IsEqualAuth(LoginType other) => UserInfo.authType == other;

    public bool IsEqualUser(LoginType other, string uid) => IsEqualAuth(other) && UserInfo.IsEqualUser(uid);
}

/// <summary>Signs in a guest. The login carries the device's id by itself, and its reply names the user.</summary>
public sealed class DeviceAuthProvider() : AuthProvider(LoginType.DeviceID)
{
    public override void SignInAsync(Action<AuthUserInfo, AuthErrorCode> onSigned, bool authenticated) =>
        onSigned(new(), SystemManager.DeviceID.Length > 0 ? AuthErrorCode.SUCCESS : AuthErrorCode.FAILED_SIGNED);
}
