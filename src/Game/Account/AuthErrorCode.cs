namespace Brambello.Game.Account;

/// <summary>How a login, or anything else about an account, ended.</summary>
public enum AuthErrorCode
{
    SUCCESS,
    TIME_OUT,
    UNKNOWN = 1000, CANCELED, INVALID_RESPONESE, NOT_HANDLED, FAILED_SIGNED, REQUEST_FAILED, NOT_SUPPORT,
    NOT_SIGNED = 1008, NETWORK_ERROR, ALREADY_LINKED, ALREADY_REQUEST,
    WITHDRAW_COMPLETE = 1013,
    VERSION_WRONG = 1020, SYSTEM_MAINTENANCE,
    CACHE_DATA_WRONG = 1030,
}
