using Brambello.Game.Net;

namespace Brambello.Game.Account.Platforms;

/// <summary>The ways to sign in on this device, and the identity in use, which the next start takes up again.</summary>
public sealed class AccountPlatform
{
    private readonly AuthProvider[] mAuthProviders = [new DeviceAuthProvider(), new FacebookAuthProvider(), new GooglePlayAuthProvider()];

    public AuthProvider? CurrentProvider { get; private set; }

    public AuthUserInfo? CurrentAuthUser() => CurrentProvider?.UserInfo;

    public AuthProvider? GetAuthProvier(LoginType type) => Array.Find(mAuthProviders, provider => provider.Type == type);

    /// <summary>Whether an account can be linked to an identity of this type here.</summary>
    public bool IsAuthSupportType(LoginType loginType) => GetAuthProvier(loginType) is SecretAuthProvider;

    /// <summary>Whether the identity in use is a platform's, and not a guest's.</summary>
    public bool IsAuthSupport() => CurrentAuthUser() is { } user && IsAuthSupportType(user.authType);

    public void Initialize()
    {
        CurrentProvider = GetCacheAuthProvider();
        if (CurrentProvider is null)
            SetDefaultAuthProvier();
    }

    public void Release() => CurrentProvider = null;

    /// <summary>The identity in use stays, until the server has accepted the new one.</summary>
    public void RequestSignIn(LoginType loginType, bool authenticated, Action<AuthUserInfo?, AuthErrorCode> onCallback)
    {
        if (GetAuthProvier(loginType) is { } provider)
            provider.SignInAsync(onCallback, authenticated);
        else
            onCallback(null, AuthErrorCode.NOT_SIGNED);
    }

    /// <summary>Makes the player a guest again.</summary>
    public void RequestSignOut(Action<AuthErrorCode>? onCallback)
    {
        if (CurrentProvider is null)
        {
            onCallback?.Invoke(AuthErrorCode.NOT_SIGNED);
            return;
        }

        SetDefaultAuthProvier();
        onCallback?.Invoke(AuthErrorCode.SUCCESS);
    }

    public void OnLogin(RSLoginPacketBody login) => ChangeAuthProvider(new() { authType = (LoginType)login.loginType, userId = login.uid });

    public void ChangeAuthProvider(AuthUserInfo? identity)
    {
        if (identity is null || GetAuthProvier(identity.authType) is not { } provider)
            return;
        if (CurrentProvider?.IsEqualUser(identity.authType, identity.userId) == true)
            return;
        Use(provider, identity);
        AttributionManager.Instance.SendEvent("connect_account", once: true);
    }

    private AuthProvider? GetCacheAuthProvider()
    {
        var cached = AuthUserInfo.GetCache();
        if (cached.userId.Length == 0 || GetAuthProvier(cached.authType) is not { } provider)
            return null;
        provider.UserInfo = cached;
        return provider;
    }

    private void SetDefaultAuthProvier()
    {
        var device = GetAuthProvier(LoginType.DeviceID)!;
        device.SignInAsync((guest, code) =>
        {
            if (code == AuthErrorCode.SUCCESS)
                Use(device, guest);
        }, authenticated: false);
    }

    private void Use(AuthProvider provider, AuthUserInfo identity)
    {
        if (CurrentProvider is { } former && former != provider && former.SignOut())
            AuthProvider.RemoveCaching();
        CurrentProvider = provider;
        provider.UpdateUserInfo(identity);
    }
}
