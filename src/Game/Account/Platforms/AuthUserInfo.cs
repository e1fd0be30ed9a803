using Brambello.Engine.Files;
using Brambello.Game.Core;

namespace Brambello.Game.Account.Platforms;

/// <summary>An identity that a player logs in with. The device remembers the one in use.</summary>
public sealed class AuthUserInfo()
{
    private const string
        PREFS_STRING_AUTH_TYPE = "PREFS_STRING_AUTH_TYPE",
        PREFS_STRING_AUTH_USER_ID = "PREFS_STRING_AUTH_USER_ID",
        PREFS_STRING_AUTH_ACCTOKEN = "PREFS_STRING_AUTH_ACCTOKEN";

    public LoginType authType = LoginType.DeviceID;

    /// <summary>Empty for a guest before the first login.</summary>
    public string userId = "";
    public string accessToken = "", uPin = "";

    /// <summary>An identity without a user id is a guest's.</summary>
    public AuthUserInfo(LoginType type, string uid) : this()
    {
        userId = uid;
        if (uid.Length > 0)
            authType = type;
    }

    public AuthUserInfo(AccountFindResData account) : this((LoginType)account.loginType, account.uid)
    {
    }

    /// <summary>The game doesn't use it yet.</summary>
    public AuthUserInfo Clone() => (AuthUserInfo)MemberwiseClone();

    /// <summary>The game doesn't use it yet.</summary>
    public void Reset() => userId = accessToken = uPin = "";

    public bool IsEqualUser(string uid) => userId.Length > 0 && userId == uid;

    public static AuthUserInfo GetCache()
    {
        // Earlier versions kept the token among the settings.
        if (LocalPrefs.HasKey(PREFS_STRING_AUTH_ACCTOKEN))
        {
            Credentials.Set(PREFS_STRING_AUTH_ACCTOKEN, LocalPrefs.GetStringFromKey(PREFS_STRING_AUTH_ACCTOKEN));
            LocalPrefs.DeleteKey(PREFS_STRING_AUTH_ACCTOKEN);
        }

        return new()
        {
            authType = (LoginType)LocalPrefs.GetIntFromKey(PREFS_STRING_AUTH_TYPE, (int)LoginType.None),
            userId = LocalPrefs.GetStringFromKey(PREFS_STRING_AUTH_USER_ID),
            accessToken = Credentials.Get(PREFS_STRING_AUTH_ACCTOKEN),
        };
    }

    public void SetCache()
    {
        LocalPrefs.SetIntFromKey(PREFS_STRING_AUTH_TYPE, (int)authType);
        LocalPrefs.SetStringFromKey(PREFS_STRING_AUTH_USER_ID, userId);
        Credentials.Set(PREFS_STRING_AUTH_ACCTOKEN, accessToken);
    }

    public static void DeleteCache()
    {
        LocalPrefs.DeleteKey(PREFS_STRING_AUTH_TYPE);
        LocalPrefs.DeleteKey(PREFS_STRING_AUTH_USER_ID);
        Credentials.Set(PREFS_STRING_AUTH_ACCTOKEN, "");
    }
}
