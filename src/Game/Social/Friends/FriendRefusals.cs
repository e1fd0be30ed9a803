/*
 * Decides why a friendship cannot come about, tells the player, and prunes or refreshes the lists
 * to match. Before sending, CheckCantRequestAndPopup looks for an obstacle in the lists
 * FriendManager already holds. After a refusal, CheckRequestErrorAndProcess turns the server's
 * code into a RequestErrorType and passes it to RequestErrorProcess, for a request the player
 * made, or ApproveErrorProcess, for an invitation being answered. Ask sends the request and takes
 * the second path on failure. The friends window may be closed at any of these points, so it is
 * reached through a null check.
 */
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Friends;

/// <summary>
/// Invited means that the other player has already asked this one; Requested is the opposite
/// direction.
/// </summary>
public enum RequestErrorType { Invited, MaxFriend, MaxFriendTarget, AlreadyFriend, WITHDRAW, Requested, Undefined }

/// <summary>Tells the player why a friendship didn't come about, and takes out of the lists whoever no longer belongs there.</summary>
public static class FriendRefusals
{
    private const int CannotTakeYou = 1008017, FriendsAlready = 1008047, HasInvitedYou = 1008048;

    private static FriendManager Friends => FriendManager.Instance;

    /// <summary>True when a request to this player must not be sent.</summary>
    public static bool CheckCantRequestAndPopup(long key)
    {
        if (ObstacleTo(key) is not { } obstacle)
            return false;

        Say(obstacle);
        // A full list is the player's own obstacle, so the candidate stays recommended. The
        // pattern also fails without an open window, and then nothing is removed.
        if (obstacle != RequestErrorType.MaxFriend && UIWindowFriend.Instance is { IsShowingFindedUser: false })
            StopRecommending(key);
        return true;
    }

    /// <param name="callback"><see cref="RequestErrorProcess"/> or <see cref="ApproveErrorProcess"/>.</param>
    public static void CheckRequestErrorAndProcess(int code, long key, Action<RequestErrorType, long> callback)
    {
        var type = (ResponseError)code switch
        {
            ResponseError.USER_NOT_FOUND or ResponseError.USER_WITHDRAW => RequestErrorType.WITHDRAW,
            ResponseError.ALREADY_FRIEND => RequestErrorType.AlreadyFriend,
            ResponseError.FRIEND_FULL_ME => RequestErrorType.MaxFriend,
            ResponseError.FRIEND_FULL_OTHER => RequestErrorType.MaxFriendTarget,
            _ => RequestErrorType.Undefined,
        };
        // An unlisted code gets its message here, because Say has no text for Undefined. The
        // callback still runs and does its list work.
        if (type == RequestErrorType.Undefined)
            ShowAndSynchronize(code);
        callback(type, key);
    }

    public static void RequestErrorProcess(RequestErrorType type, long key)
    {
        Say(type);
        // Full lists can get room again, so in those two cases the player stays among the
        // recommendations.
        if (type is not (RequestErrorType.MaxFriend or RequestErrorType.MaxFriendTarget))
            StopRecommending(key);
        if (type is RequestErrorType.Invited or RequestErrorType.AlreadyFriend or RequestErrorType.Requested or RequestErrorType.MaxFriend)
            UIWindowFriend.Instance?.Synchronization();
    }

    public static void ApproveErrorProcess(RequestErrorType type, long key)
    {
        if (type is RequestErrorType.Invited or RequestErrorType.Requested)
            return;

        // When an invitation is answered, an inviter who no longer exists is reported with the
        // text for one who cannot take the player.
        Say(type == RequestErrorType.WITHDRAW ? RequestErrorType.MaxFriendTarget : type);
        if (type is RequestErrorType.MaxFriend or RequestErrorType.AlreadyFriend)
            UIWindowFriend.Instance?.Synchronization();
        // With either list full the invitation is kept, so it can be accepted later. For the
        // remaining types, Undefined among them, it is dropped.
        if (type is RequestErrorType.MaxFriend or RequestErrorType.MaxFriendTarget)
            return;
        Friends.SetRemoveInviteFriend(key);
        UIWindowFriend.Instance?.UpdateInvitationList();
    }

    /// <summary>Shows the server's reason. Once that is confirmed the window fetches the lists, which were probably out of date.</summary>
    public static void ShowAndSynchronize(int code) => ServerErrors.WebErrPopup(code, static answer =>
    {
        if (answer == DialogButtonClickType.Confirm)
            UIWindowFriend.Instance?.Synchronization();
    }, isSystemMsg: false);

    /// <summary>Asks a player to be friends. One who is a friend already counts as asked.</summary>
    public static void Ask(long key, Action asked) => WebManager.Instance.RequestFriendRequest(key, socialId: 0, result =>
    {
        // ALREADY_FRIEND passes as success: the key is marked as requested and the asked callback
        // runs, which it does not after other errors.
        if (!result.success && result.code != (int)ResponseError.ALREADY_FRIEND)
        {
            CheckRequestErrorAndProcess(result.code, key, RequestErrorProcess);
            return;
        }

        Friends.SetRequestedFriend(key);
        asked();
    });

    /// <summary>
    /// The first match wins: someone who has invited the player yields Invited even when the friend
    /// list is full. Null means that no obstacle is known locally; the server may still refuse.
    /// </summary>
    private static RequestErrorType? ObstacleTo(long key)
    {
        if (Friends.IsInvited(key))
            return RequestErrorType.Invited;
        if (!Friends.IsAddableFriend)
            return RequestErrorType.MaxFriend;
        if (Friends.IsMyFriend(key))
            return RequestErrorType.AlreadyFriend;
        return Friends.IsRequestedFriend(key) ? RequestErrorType.Requested : null;
    }

    private static void Say(RequestErrorType type)
    {
        int? text = type switch
        {
            RequestErrorType.Invited => HasInvitedYou,
            RequestErrorType.MaxFriend => TextId.FriendListIsFull,
            RequestErrorType.MaxFriendTarget => CannotTakeYou,
            RequestErrorType.AlreadyFriend => FriendsAlready,
            RequestErrorType.WITHDRAW => TextId.CannotBeAdded,
            _ => null,
        };
        if (text is { } id)
            UIWindowDialogCommon.SystemMessageOpen(id, callBack: null);
    }

    private static void StopRecommending(long key)
    {
        Friends.RemoveRecommend(key);
        UIWindowFriend.Instance?.UpdateAddList();
    }
}
